#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace Velmora::Controllers {

enum class ControllerStatus : int32_t { Running, Exiting, Stopped, Failed };

struct DiagnosticNode {
    std::string_view controllerName;
    std::string_view scopeName;
    ControllerStatus status = ControllerStatus::Running;
    std::vector<std::shared_ptr<DiagnosticNode>> children;
};

// The tree of all controller runs, for development tools. Runs are recorded only after
// ControllerRunner::SetDiagnostics. The tool has to remove the nodes that it no longer needs.
class ControllerDiagnostics {
public:
    using Node = std::shared_ptr<DiagnosticNode>;

    const std::vector<Node>& Roots() const { return m_roots; }
    // Increases with every change.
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
