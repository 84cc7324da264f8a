#pragma once

#include <deque>
#include <memory>

#include "Engine/Frame/Frame.h"

namespace Velmora::Memory {

namespace Detail {
struct ContextNode;
}

// Frees what was loaded into lifetimes that have ended: five seconds later, so that what the next screen loads again need
// not be read again, and one lifetime a frame, so that no frame is late.
class DelayMemoryContextGarbageCollector {
public:
    explicit DelayMemoryContextGarbageCollector(Engine::Frame& frame);
    // Frees what is left.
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
