#include "engine/memory.h"
#include <algorithm>
#include <cstdint>
#include <memory>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {

static constexpr int megabyte = 1 << 20;
static constexpr int largestKept = 32 * megabyte;  // the C library allows no more
static bool isKept = false;                        // not by every allocator

void keepFreedMemory([[maybe_unused]] int megabytes) {
#ifdef __GLIBC__
    if (megabytes <= 0) return;
    isKept = mallopt(M_MMAP_THRESHOLD, largestKept) == 1 && mallopt(M_TRIM_THRESHOLD, megabytes * megabyte) == 1;
#endif
}

/// The system hands over a page when it is first written to. The block goes back to the heap at once, with its pages.
bool readyMemory() {
    constexpr std::size_t spare = largestKept - megabyte, page = 4096, atOnce = 64 * page;
    static std::uintptr_t written = 0;  // the heap grows upwards
    if (!isKept) return false;
    const auto block = std::make_unique_for_overwrite<char[]>(spare);
    const auto start = reinterpret_cast<std::uintptr_t>(block.get());
    const std::size_t from = std::max(written, start) - start, to = std::min(from + atOnce, spare);
    volatile char* const bytes = block.get();
    for (std::size_t at = from; at < to; at += page) bytes[at] = 0;
    written = std::max(written, start + to);
    return to < spare;
}

}  // namespace engine
