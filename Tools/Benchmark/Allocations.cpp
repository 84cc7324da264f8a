#include "Tools/Benchmark/Allocations.h"

#include <cstdlib>
#include <new>

static std::size_t s_allocations = 0;

void* operator new(std::size_t size) {
    ++s_allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace Tools {
std::size_t Allocations() { return s_allocations; }
}
