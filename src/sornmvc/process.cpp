#include "sornmvc/process.h"

static Process* current = nullptr;

Process::Process() { current = this; }
Process::~Process() { current = nullptr; }
Process& process() { return *current; }
