#pragma once

#include <memory>

namespace Velmora::Memory {

class MemoryContextSource;

namespace Detail {
struct ContextNode;
}

// How long loaded things are kept: a state of the application, an open window. It is handed to those who load, and they
// attach what they have loaded. Copies mean the same lifetime.
class MemoryContext {
public:
    MemoryContext() = default;
    // Whether it is the lifetime of anything.
    bool IsValid() const { return m_node != nullptr; }

    // Keeps something until the lifetime has ended, and some seconds more. Throws std::logic_error if it has ended already.
    void AttachDependency(std::shared_ptr<void> dependency) const;

    // A shorter lifetime within this one.
    MemoryContextSource CreateChildContextSource() const;

private:
    friend class MemoryContextSource;
    explicit MemoryContext(std::shared_ptr<Detail::ContextNode> node) : m_node(std::move(node)) {}
    Detail::ContextNode& LiveNode() const;

    std::shared_ptr<Detail::ContextNode> m_node;
};

// Decides when a lifetime ends: with `Release`, with this object, or with the lifetime around it, whichever is first.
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
