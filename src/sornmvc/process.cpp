#include "sornmvc/process.h"

static Process* current = nullptr;

Process::Process(engine::Files folders, bool lasting)
    : files(std::move(folders)),
      store(clock, lasting ? &files : nullptr),
      secrets(lasting ? "velk" : ""),
      http(std::make_unique<engine::Network>(loop)) {
    current = this;
    loop.at(engine::Stage::answers, [this] { http->receive(); });
}

Process::~Process() { current = nullptr; }

Process& process() { return *current; }
