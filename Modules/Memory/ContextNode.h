#pragma once

#include <memory>
#include <vector>

namespace Velmora::Memory {

class DelayMemoryContextGarbageCollector;

namespace Detail {

// A lifetime that MemoryContexts refer to.
struct ContextNode {
    DelayMemoryContextGarbageCollector& collector;
    ContextNode* parent = nullptr;
    std::vector<std::shared_ptr<ContextNode>> children;
    std::vector<std::shared_ptr<void>> dependencies;
    bool isReleased = false;
};

}

}
