#pragma once

#include <memory>
#include <vector>

namespace Velmora::Memory {

class DelayMemoryContextGarbageCollector;

namespace Detail {

// The data that all copies of a MemoryContext share.
struct ContextNode {
    DelayMemoryContextGarbageCollector& collector;
    ContextNode* parent = nullptr;
    std::vector<std::shared_ptr<ContextNode>> children;
    std::vector<std::shared_ptr<void>> dependencies;
    bool isReleased = false;
};

}

}
