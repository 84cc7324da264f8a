#include "Modules/Memory/MemoryContext.h"

#include <stdexcept>

#include "Modules/Memory/ContextNode.h"
#include "Modules/Memory/DelayMemoryContextGarbageCollector.h"

namespace Velmora::Memory {

Detail::ContextNode& MemoryContext::LiveNode() const {
    if (!m_node) throw std::logic_error("MemoryContextSource is not valid");
    if (m_node->isReleased) throw std::logic_error("MemoryContextSource was already released");
    return *m_node;
}

void MemoryContext::AttachDependency(std::shared_ptr<void> dependency) const {
    LiveNode().dependencies.push_back(std::move(dependency));
}

MemoryContextSource MemoryContext::CreateChildContextSource() const {
    auto& node = LiveNode();
    node.children.push_back(std::make_shared<Detail::ContextNode>(node.collector, &node));
    return MemoryContextSource(node.children.back());
}

MemoryContextSource& MemoryContextSource::operator=(MemoryContextSource&& other) noexcept {
    if (this != &other) {
        Release();
        m_node = std::move(other.m_node);
    }
    return *this;
}

static void ReleaseNode(const std::shared_ptr<Detail::ContextNode>& node) {
    node->isReleased = true;
    while (!node->children.empty()) {
        const auto child = std::move(node->children.back());
        node->children.pop_back();
        ReleaseNode(child);
    }
    node->parent = nullptr;
    node->collector.MarkForGarbageCollection(node);
}

void MemoryContextSource::Release() {
    const auto node = std::exchange(m_node, nullptr);
    if (!node || node->isReleased) return;
    if (auto* parent = node->parent) std::erase(parent->children, node);
    ReleaseNode(node);
}

}
