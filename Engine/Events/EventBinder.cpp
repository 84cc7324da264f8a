#include "Engine/Events/EventBinder.h"

#include <algorithm>

namespace Engine {

bool EventBinder::IsBound(const std::string& key) const {
    return !key.empty() && std::ranges::find(m_bindings, key, &Binding::key) != m_bindings.end();
}

void EventBinder::Dispose() {
    // What ends here may bind or end other things.
    auto bindings = std::exchange(m_bindings, {});
    for (auto& binding : bindings) binding.held.reset();
    m_runs.remove_if([](const TaskScope& run) { return run.IsIdle(); });
}

}
