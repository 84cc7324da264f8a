#pragma once

#include <cstddef>

namespace Tools {

// How often this program has asked for memory so far.
std::size_t Allocations();

}
