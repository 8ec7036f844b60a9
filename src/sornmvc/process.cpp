#include "sornmvc/process.h"

static Process* current = nullptr;

Process::Process(engine::Settings settings) : Engine(std::move(settings)) { current = this; }

Process::~Process() {
    parts_.clear();  // some have a last thing to write
    current = nullptr;
}

Process& process() { return *current; }
