#pragma once

#include <memory>
#include <vector>

namespace Velmora::Memory {

class DelayMemoryContextGarbageCollector;

namespace Detail {

// The lifetime behind a MemoryContext, with the shorter lifetimes within it.
struct ContextNode {
    DelayMemoryContextGarbageCollector& collector;
    ContextNode* parent = nullptr;
    std::vector<std::shared_ptr<ContextNode>> children;
    std::vector<std::shared_ptr<void>> dependencies;
    bool isReleased = false;
};

}

}
