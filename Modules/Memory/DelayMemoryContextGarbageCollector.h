#pragma once

#include <deque>
#include <memory>

#include "Engine/Frame/Frame.h"

namespace Velmora::Memory {

namespace Detail {
struct ContextNode;
}

// Frees the assets of lifetimes that have ended. It waits five seconds, so that assets that the next screen needs as
// well are not loaded again. It frees only one lifetime in each frame, so that no frame takes too long.
class DelayMemoryContextGarbageCollector {
public:
    explicit DelayMemoryContextGarbageCollector(Engine::Frame& frame);
    // Frees everything that is left.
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
