#include "Modules/Utils/NativeHeapControl.h"

#include <malloc.h>

#include <algorithm>
#include <climits>
#include <cstdlib>

namespace Velmora::Utils {

void ReserveMemory(size_t bytes) {
    if (bytes == 0) return;
    // By default, malloc gets a large block directly from the system, and free returns it. With these settings, the
    // memory belongs to the heap and stays there. Malloc adds a header to the block, so the threshold must be higher.
    const int size = static_cast<int>(std::min<size_t>(bytes, INT_MAX / 2));
    mallopt(M_MMAP_THRESHOLD, size + 64);
    mallopt(M_TRIM_THRESHOLD, INT_MAX);
    void* volatile block = std::malloc(static_cast<size_t>(size));
    std::free(block);
}

}
