#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"

#include <algorithm>
#include <stdexcept>

namespace Game::Services::Widgets {

static void CheckId(std::string_view featureId, const char* message) {
    if (featureId.find_first_not_of(" \t\r\n") == std::string_view::npos) throw std::invalid_argument(message);
}

const FeatureWidgetState* WidgetStateWatcher::TryGet(std::string_view featureId) const {
    const auto found = m_features.find(featureId);
    return found == m_features.end() || !found->second.state ? nullptr : &*found->second.state;
}

Engine::Subscription WidgetStateWatcher::Subscribe(const std::string& featureId, OnChanged onChanged, bool immediate) {
    CheckId(featureId, "FeatureId is null or empty");
    if (!onChanged) throw std::invalid_argument("onChanged is empty");
    Feature& feature = m_features[featureId];
    auto subscription = feature.changed.Subscribe(onChanged);
    if (immediate && feature.state) onChanged(FeatureWidgetState(*feature.state));
    return subscription;
}

void WidgetStateWatcher::Publish(FeatureWidgetState state) {
    CheckId(state.featureId, "State featureId is null or empty");
    Feature& feature = m_features[state.featureId];
    feature.state = state;
    // Passes `state` instead of `feature.state`, which changes if a subscriber publishes the next state during the
    // call.
    feature.changed.Fire(state);
}

}
