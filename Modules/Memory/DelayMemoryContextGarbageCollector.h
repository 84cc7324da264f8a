#pragma once

#include <deque>
#include <memory>

#include "Engine/Frame/Frame.h"

namespace Velmora::Memory {

namespace Detail {
struct ContextNode;
}

// Frees assets when their lifetime (see MemoryContext) has ended. It first waits five seconds, because the next screen
// may need the same assets. In each frame it frees the assets of only one lifetime, so that no frame takes too long.
class DelayMemoryContextGarbageCollector {
public:
    explicit DelayMemoryContextGarbageCollector(Engine::Frame& frame);
    ~DelayMemoryContextGarbageCollector();

    void MarkForGarbageCollection(std::shared_ptr<Detail::ContextNode> context);

private:
    static constexpr double DelayBeforeGCInSeconds = 5;

    struct ToGarbageCollect {
        double addedTime;
        std::shared_ptr<Detail::ContextNode> context;
    };

    void FreeOldest();

    const Engine::Clock& m_clock;
    std::deque<ToGarbageCollect> m_queue;
    Engine::Subscription m_eachFrame;
};

}
