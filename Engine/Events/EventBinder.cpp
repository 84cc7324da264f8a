#include "Engine/Events/EventBinder.h"

#include <algorithm>

namespace Engine {

bool EventBinder::IsBound(const std::string& key) const {
    return !key.empty() && std::ranges::any_of(m_bindings, [&](const Binding& binding) {
        return binding.key == key && binding.subscription->IsActive();
    });
}

void EventBinder::Dispose() {
    // Destroying a binding may add new bindings or call `Dispose` again.
    auto bindings = std::exchange(m_bindings, {});
    std::list<TaskScope> runs;
    runs.swap(m_runs);
    for (auto& binding : bindings) binding.held.reset();
    runs.remove_if([](const TaskScope& run) { return run.IsIdle(); });
    m_runs.splice(m_runs.end(), runs);
}

}
