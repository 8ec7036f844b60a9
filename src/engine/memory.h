// Pictures come and go by the megabyte, and fresh memory from the system can cost more than decoding them does.
#pragma once

namespace engine {

/// What is freed stays with the process.
void keepFreedMemory();

/// For idle moments: fetches a little of the memory that the next screen will need. False: there is enough.
bool readyMemory();

}  // namespace engine
