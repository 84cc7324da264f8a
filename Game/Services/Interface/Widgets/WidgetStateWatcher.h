#pragma once

#include <functional>
#include <map>

#include "Engine/Events/Signal.h"
#include "Game/Services/Content/Catalogues/FeatureWidgetState.h"

namespace Game::Services::Widgets {

using Catalogues::FeatureWidgetPhase;
using Catalogues::FeatureWidgetState;

// Stores the state of each feature's button on the main screen, and notifies subscribers of changes.
class WidgetStateWatcher {
public:
    using OnChanged = std::function<void(const FeatureWidgetState&)>;

    const FeatureWidgetState* TryGet(std::string_view featureId) const;

    Engine::Subscription Subscribe(const std::string& featureId, OnChanged onChanged, bool immediate);

    void Publish(FeatureWidgetState state);

private:
    struct Feature {
        std::optional<FeatureWidgetState> state;
        Engine::Signal<const FeatureWidgetState&> changed;
    };
    std::map<std::string, Feature, std::less<>> m_features;
};

}
