#pragma once

#include <functional>
#include <map>

#include "Engine/Events/Signal.h"
#include "Game/Services/Content/Catalogues/FeatureWidgetState.h"

namespace Game::Services::Widgets {

using Catalogues::FeatureWidgetPhase;
using Catalogues::FeatureWidgetState;

// Where features say how their buttons on the main screen look, and others hear of it. The last state of each is kept, also
// while there is no main screen.
class WidgetStateWatcher {
public:
    using OnChanged = std::function<void(const FeatureWidgetState&)>;

    // Null if the feature has not said anything yet.
    const FeatureWidgetState* TryGet(std::string_view featureId) const;

    // An immediate one is also told how it looks now.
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
