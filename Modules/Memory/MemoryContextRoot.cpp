#include "Modules/Memory/MemoryContextRoot.h"

#include "Modules/Memory/ContextNode.h"

namespace Velmora::Memory {

MemoryContextRoot::MemoryContextRoot(Engine::Frame& frame)
    : m_collector(frame), m_source(std::make_shared<Detail::ContextNode>(m_collector)) {}

}
