/*
 * Keeps these members in one source; the last copy drops the call.
 */
#include "sornmvc/callback.h"

Callback::Callback(void* call, Run run, void (*drop)(void*)) : call_(call, drop), run_(run) {}
Callback::Callback(const Callback&) = default;
Callback& Callback::operator=(const Callback&) = default;
Callback::~Callback() = default;
