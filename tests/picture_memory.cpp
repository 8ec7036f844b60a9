// With the sanitizer each large block is fetched from the system and given back page by page, which takes longer than
// decoding the picture that fills it. So SDL's are kept here. Whoever touches a freed one is found all the same.
// Copies of the game (walk_runner.h) find them blank, as they draw anew: to share a page costs both sides as much
// again.
#include <SDL_stdinc.h>
#include <malloc.h>
#include <sanitizer/asan_interface.h>
#include <sys/mman.h>
#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <map>

static constexpr std::size_t large = 1 << 17;

/// The blocks that nobody uses, by their size. They last until the search for leaks is over.
static std::multimap<std::size_t, void*>& spare() {
    static auto* const blocks = new std::multimap<std::size_t, void*>;
    return *blocks;
}

static void* fresh(std::size_t size) {
    constexpr std::uintptr_t page = 4096;
    void* const block = std::malloc(size);
    const auto start = reinterpret_cast<std::uintptr_t>(block), from = (start + page - 1) / page * page;
    if (block) madvise(reinterpret_cast<void*>(from), (start + size) / page * page - from, MADV_WIPEONFORK);
    return block;
}

static void* allocate(std::size_t size) {
    if (size < large) return std::malloc(size);
    const auto kept = spare().lower_bound(size);
    if (kept == spare().end() || kept->first > size + size / 4) return fresh(size);
    void* const block = kept->second;
    spare().erase(kept);
    ASAN_UNPOISON_MEMORY_REGION(block, size);
    return block;
}

static void release(void* block) {
    const std::size_t size = malloc_usable_size(block);
    if (size < large) return std::free(block);
    ASAN_POISON_MEMORY_REGION(block, size);
    spare().emplace(size, block);
}

static void* allocateClear(std::size_t count, std::size_t size) {
    if (count * size < large) return std::calloc(count, size);
    void* const block = allocate(count * size);
    return block ? std::memset(block, 0, count * size) : nullptr;
}

static void* resize(void* block, std::size_t size) {
    const std::size_t before = malloc_usable_size(block);
    if (before < large && size < large) return std::realloc(block, size);
    void* const moved = allocate(size);
    if (!moved || !block) return moved;
    ASAN_UNPOISON_MEMORY_REGION(block, before);
    std::memcpy(moved, block, std::min(before, size));
    release(block);
    return moved;
}

[[maybe_unused]] static const int isSet = SDL_SetMemoryFunctions(allocate, allocateClear, resize, release);
