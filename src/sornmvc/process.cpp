#include "sornmvc/process.h"

Process::Process(engine::Settings settings) : Engine(std::move(settings)) {}

Process::~Process() {
    parts_.clear();  // some have a last thing to write
}

Process& process() { return static_cast<Process&>(engine::theEngine()); }
