#include "Modules/Memory/DelayMemoryContextGarbageCollector.h"

#include "Modules/Memory/ContextNode.h"

namespace Velmora::Memory {

DelayMemoryContextGarbageCollector::DelayMemoryContextGarbageCollector(Engine::Frame& frame)
    : m_clock(frame.Clock()), m_eachFrame(frame.OnPhase(Engine::FramePhase::LateUpdate, [this] {
          if (!m_queue.empty() && m_clock.Seconds() - m_queue.front().addedTime >= DelayBeforeGCInSeconds) FreeOldest();
      })) {}

DelayMemoryContextGarbageCollector::~DelayMemoryContextGarbageCollector() {
    while (!m_queue.empty()) FreeOldest();
}

void DelayMemoryContextGarbageCollector::MarkForGarbageCollection(std::shared_ptr<Detail::ContextNode> context) {
    m_queue.push_back({m_clock.Seconds(), std::move(context)});
}

void DelayMemoryContextGarbageCollector::FreeOldest() {
    const auto context = std::move(m_queue.front().context);
    m_queue.pop_front();
    for (auto& dependency : context->dependencies) dependency.reset();
}

}
