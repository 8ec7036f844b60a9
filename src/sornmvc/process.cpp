#include "sornmvc/process.h"

static Process* current = nullptr;

Process::Process(engine::Settings settings) : Engine(std::move(settings)) { current = this; }

Process::~Process() { current = nullptr; }

Process& process() { return *current; }
