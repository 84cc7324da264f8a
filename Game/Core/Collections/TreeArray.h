#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>

namespace Game::Core::inline Collections {

// A tree in one flat array of fixed capacity. Removing the nodes that were added last is cheap, so a search can reuse
// the same space for each branch.
template <typename T>
class TreeArray {
public:
    using Index = uint16_t;

    // A range of adjacent nodes: the roots, or the children of one node.
    struct ReadOnlyNodeSequence {
        Index startNode = 0;
        uint16_t amount = 0;

        bool IsEmpty() const { return amount == 0; }
        Index operator[](uint16_t i) const { return static_cast<Index>(startNode + i); }
        friend bool operator==(ReadOnlyNodeSequence, ReadOnlyNodeSequence) = default;
    };

    struct TreeNode {
        T data{};
        uint16_t depth = 0;
        Index parentNode = 0;  // unused for a root
        ReadOnlyNodeSequence subNodes;
    };

    explicit TreeArray(uint16_t capacity) : m_nodes(std::make_unique<TreeNode[]>(capacity)), m_capacity(capacity) {}

    ReadOnlyNodeSequence RootNodes() const { return m_rootNodes; }

    TreeNode& operator[](Index node) {
        if (node >= m_currentSize) {
            throw std::out_of_range("no such node");
        }
        return m_nodes[node];
    }
    const TreeNode& operator[](Index node) const { return const_cast<TreeArray&>(*this)[node]; }

    ReadOnlyNodeSequence AddRootNodes(std::span<const T> rootNodes) { return m_rootNodes = Append(rootNodes, 0, 0); }

    // Replaces the existing children of the parent.
    ReadOnlyNodeSequence AddSubNodes(Index parentNode, std::span<const T> subNodes) {
        TreeNode& parent = (*this)[parentNode];
        return parent.subNodes = Append(subNodes, parentNode, static_cast<uint16_t>(parent.depth + 1));
    }

    // Removes all nodes that were added after `sequence`, and the links to them from the nodes of `sequence`.
    void ClearAfterSequence(ReadOnlyNodeSequence sequence) {
        m_currentSize = static_cast<uint16_t>(sequence.startNode + sequence.amount);
        for (uint16_t i = 0; i < sequence.amount; ++i) {
            m_nodes[sequence[i]].subNodes = {};
        }
    }

    void Clear() {
        m_currentSize = 0;
        m_rootNodes = {};
    }

private:
    ReadOnlyNodeSequence Append(std::span<const T> records, Index parentNode, uint16_t depth) {
        if (records.size() > static_cast<size_t>(m_capacity - m_currentSize)) {
            throw std::length_error("the tree is full");
        }
        const ReadOnlyNodeSequence added{m_currentSize, static_cast<uint16_t>(records.size())};
        for (const T& record : records) {
            m_nodes[m_currentSize++] = {.data = record, .depth = depth, .parentNode = parentNode};
        }
        return added;
    }

    std::unique_ptr<TreeNode[]> m_nodes;
    uint16_t m_capacity;
    uint16_t m_currentSize = 0;
    ReadOnlyNodeSequence m_rootNodes;
};

}
