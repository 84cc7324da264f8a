#include "Engine/Tasks/TaskScope.h"

namespace Engine {

void TaskScope::Run(Task<> task) {
    if (task.IsDone()) {
        if (auto error = task.Error()) m_errors.Report(error);
        return;
    }
    auto& entry = m_running.emplace_back(this, std::move(task));
    entry.self = std::prev(m_running.end());
    entry.task.OnDone(&TaskScope::OnDone, &entry);
}

void TaskScope::OnDone(void* data) {
    auto& entry = *static_cast<Entry*>(data);
    const ErrorReporter& errors = entry.scope->m_errors;
    // Keeps the task until the end of this function, because destroying it may also destroy the scope.
    const auto task = std::move(entry.task);
    entry.scope->m_running.erase(entry.self);
    if (const auto error = task.Error()) errors.Report(error);
}

void TaskScope::EndAll() {
    // Ends one task at a time, because a task that ends may start or end other tasks of this scope.
    while (!m_running.empty()) {
        auto last = std::move(m_running.back().task);
        m_running.pop_back();
    }
}

}
