#pragma once

#include <cstddef>

namespace Velmora::Utils {

// Has the heap grow by so many bytes at once, and keep them, so that it does not grow in many small steps during play.
void ReserveMemory(size_t bytes);

}
