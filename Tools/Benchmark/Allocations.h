#pragma once

#include <cstddef>

namespace Tools {

// Number of memory allocations of this program so far.
std::size_t Allocations();

}
