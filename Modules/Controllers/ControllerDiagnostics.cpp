/*
 * Keeps a tree of nodes that mirrors the controller runs. A node is added below its parent, or
 * among the roots if there is none. Status reports change it in place, and a reader can compare
 * version numbers instead of whole trees.
 */
#include "Modules/Controllers/ControllerDiagnostics.h"

#include <algorithm>

namespace Velmora::Controllers {

ControllerDiagnostics::Node ControllerDiagnostics::ReportStarted(std::string_view controllerName, std::string_view scopeName,
                                                                 const Node& parent) {
    ++m_version;
    auto& siblings = parent ? parent->children : m_roots;
    return siblings.emplace_back(std::make_shared<DiagnosticNode>(controllerName, scopeName));
}

void ControllerDiagnostics::ReportStatus(const Node& node, ControllerStatus status) {
    if (!node) return;
    node->status = status;
    ++m_version;
}

static bool RemoveBelow(std::vector<ControllerDiagnostics::Node>& nodes, const ControllerDiagnostics::Node& node) {
    // The node's children leave the tree with it, because only their parent lists them here.
    if (std::erase(nodes, node) > 0) return true;
    return std::ranges::any_of(nodes, [&](const auto& child) { return RemoveBelow(child->children, node); });
}

void ControllerDiagnostics::Remove(const Node& node) {
    if (RemoveBelow(m_roots, node)) ++m_version;
}

void ControllerDiagnostics::Clear() {
    m_roots.clear();
    ++m_version;
}

}
