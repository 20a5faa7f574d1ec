// Returns how much memory the process has allocated and not freed yet.
#pragma once

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#else
#include <malloc.h>
#endif

inline double Megabytes() {
#if __has_feature(address_sanitizer)
    const std::size_t bytes = __sanitizer_get_current_allocated_bytes();
#else
    const std::size_t bytes = mallinfo2().uordblks + mallinfo2().hblkhd;
#endif
    return static_cast<double>(bytes) / (1 << 20);
}
