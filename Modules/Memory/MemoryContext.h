#pragma once

#include <memory>

namespace Velmora::Memory {

class MemoryContextSource;

namespace Detail {
struct ContextNode;
}

// Refers to the lifetime of loaded assets. For example, the assets of an application state are freed after the state
// has been left. Functions that load assets get a MemoryContext as a parameter and attach the assets to it.
class MemoryContext {
public:
    MemoryContext() = default;
    bool IsValid() const { return m_node != nullptr; }

    // Keeps the object until some seconds after the lifetime has ended. Throws std::logic_error if the lifetime has
    // ended already, or if the context is not valid.
    void AttachDependency(std::shared_ptr<void> dependency) const;

    MemoryContextSource CreateChildContextSource() const;

private:
    friend class MemoryContextSource;
    explicit MemoryContext(std::shared_ptr<Detail::ContextNode> node) : m_node(std::move(node)) {}
    Detail::ContextNode& LiveNode() const;

    std::shared_ptr<Detail::ContextNode> m_node;
};

// Owns a lifetime. It ends with `Release`, with this object, or with its parent lifetime, whichever comes first.
class MemoryContextSource {
public:
    MemoryContextSource() = default;
    MemoryContextSource(MemoryContextSource&&) noexcept = default;
    MemoryContextSource& operator=(MemoryContextSource&& other) noexcept;
    ~MemoryContextSource() { Release(); }

    void Release();

    Memory::MemoryContext MemoryContext() const { return Memory::MemoryContext(m_node); }
    operator Memory::MemoryContext() const { return MemoryContext(); }

private:
    friend class Memory::MemoryContext;
    friend class MemoryContextRoot;
    explicit MemoryContextSource(std::shared_ptr<Detail::ContextNode> node) : m_node(std::move(node)) {}

    std::shared_ptr<Detail::ContextNode> m_node;
};

}
