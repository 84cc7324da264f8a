#pragma once

#include <cstddef>

namespace Velmora::Utils {

// Enlarges the heap by this many bytes and keeps the memory, so that the heap does not grow in many small steps during
// play.
void ReserveMemory(size_t bytes);

}
