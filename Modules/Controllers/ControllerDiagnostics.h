#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace Velmora::Controllers {

enum class ControllerStatus : int32_t { Running, Exiting, Stopped, Failed };

// One run of a controller, above those of the children that it started.
struct DiagnosticNode {
    std::string_view controllerName;
    // The installer of its own scope, or empty.
    std::string_view scopeName;
    ControllerStatus status = ControllerStatus::Running;
    std::vector<std::shared_ptr<DiagnosticNode>> children;
};

// The tree of all controllers that have run, for a development tool to look at. Nothing is kept unless such a tool hands
// one of these to the runner; it takes out what it no longer wants to see.
class ControllerDiagnostics {
public:
    using Node = std::shared_ptr<DiagnosticNode>;

    const std::vector<Node>& Roots() const { return m_roots; }
    // Grows with every change.
    int Version() const { return m_version; }

    Node ReportStarted(std::string_view controllerName, std::string_view scopeName, const Node& parent);
    void ReportStatus(const Node& node, ControllerStatus status);

    void Remove(const Node& node);
    void Clear();

private:
    std::vector<Node> m_roots;
    int m_version = 0;
};

}
