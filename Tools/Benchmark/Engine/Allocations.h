#pragma once

#include <cstddef>

namespace Engine {

// How often this program has asked for memory so far.
std::size_t Allocations();

}
