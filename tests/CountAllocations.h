// Counts the memory allocations of the calling thread, in the game and in all libraries. Tests use it to show that
// steady play allocates nothing. Several source files of a program may include it:
//
//     EXPECT_EQ(AllocationsOf([&] { world.Run(); }), 0);
#pragma once

#include <cstdlib>

inline thread_local int allocationCount = 0;

template <class Work>
int AllocationsOf(Work work) {
    const int before = allocationCount;
    work();
    return allocationCount - before;
}

#if __has_feature(address_sanitizer) || __has_feature(thread_sanitizer)

#include <sanitizer/allocator_interface.h>

inline const int isCountingAllocations = __sanitizer_install_malloc_and_free_hooks(
    [](const volatile void*, std::size_t) { ++allocationCount; }, [](const volatile void*) {});

#else

// These functions replace those of the C library. They are weak symbols, so the linker keeps one copy of each.
extern "C" {

void* __libc_malloc(std::size_t size);
void* __libc_calloc(std::size_t count, std::size_t size);
void* __libc_realloc(void* memory, std::size_t size);
void* __libc_memalign(std::size_t alignment, std::size_t size);

[[gnu::weak]] void* malloc(std::size_t size) noexcept {
    ++allocationCount;
    return __libc_malloc(size);
}

[[gnu::weak]] void* calloc(std::size_t count, std::size_t size) noexcept {
    ++allocationCount;
    return __libc_calloc(count, size);
}

[[gnu::weak]] void* realloc(void* memory, std::size_t size) noexcept {
    ++allocationCount;
    return __libc_realloc(memory, size);
}

[[gnu::weak]] void* aligned_alloc(std::size_t alignment, std::size_t size) noexcept {
    ++allocationCount;
    return __libc_memalign(alignment, size);
}
}

#endif
