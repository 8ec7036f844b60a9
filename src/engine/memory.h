// Pictures come and go by the megabyte, and fresh memory from the system can cost more than decoding them does.
#pragma once

namespace engine {

/// So many megabytes stay with the process when they are freed. 0: the C library decides.
void keepFreedMemory(int megabytes);

/// For idle moments: fetches a little of the memory that the next screen will need. False: there is enough.
bool readyMemory();

}  // namespace engine
