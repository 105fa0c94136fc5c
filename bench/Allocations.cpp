/*
 * Replaces the global new and delete with versions over malloc and free that count each call of
 * new, so a benchmark can subtract two readings of Allocations.
 */
#include "bench/Allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

namespace {
std::atomic<std::size_t> allocations{0};
}

std::size_t Allocations() {
    return allocations;
}

[[gnu::noinline]] void* operator new(std::size_t size) {
    allocations++;
    // malloc(0) may return null, which would look like a failure here, so an empty request takes
    // one byte.
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    allocations++;
    return std::malloc(size ? size : 1);
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
