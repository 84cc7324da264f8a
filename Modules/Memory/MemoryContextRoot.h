#pragma once

#include "Modules/Memory/DelayMemoryContextGarbageCollector.h"
#include "Modules/Memory/MemoryContext.h"

namespace Velmora::Memory {

// Owns the MemoryContext that lasts until the application ends.
class MemoryContextRoot {
public:
    explicit MemoryContextRoot(Engine::Frame& frame);

    Memory::MemoryContext MemoryContext() const { return m_source; }

private:
    DelayMemoryContextGarbageCollector m_collector;
    MemoryContextSource m_source;
};

}
