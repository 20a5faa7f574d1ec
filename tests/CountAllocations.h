// Counts what is allocated, so that a test can show that steady play allocates nothing. One source of a test program
// may include it:
//
//     allocations = 0;
//     world.Run();
//     EXPECT_EQ(allocations, 0);
#pragma once

#include <cstdlib>
#include <new>

inline int allocations = 0;

void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    return std::malloc(size);
}

void* operator new(std::size_t size) {
    if (void* const memory = operator new(size, std::nothrow)) {
        return memory;
    }
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
