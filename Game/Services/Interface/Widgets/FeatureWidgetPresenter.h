#pragma once

#include <set>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Interface/Widgets/FeatureWidgetViewBase.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Widgets {

// Does what a feature wants when its button is tapped. That goes on when the main screen has gone.
class FeatureWidgetTapHandler : Engine::ServiceUser {
public:
    explicit FeatureWidgetTapHandler(Engine::Container& services);

    void ProcessTap(const std::string& featureId);

private:
    Engine::Task<> HandleAsync(std::string featureId, IFeatureWidgetTapAction& action);

    Velmora::Logging::IGlobalLogger& m_logger = Get();
    std::set<std::string> m_inFlight;
    Engine::TaskScope m_work;
};

// Keeps the button of a feature as the feature says, for as long as this exists.
class FeatureWidgetPresenter : Engine::ServiceUser {
public:
    FeatureWidgetPresenter(Engine::Container& services, FeatureWidgetViewBase& view);

    void SetState(const Catalogues::FeatureWidgetState& state);

private:
    const Engine::Handle<FeatureWidgetViewBase> m_view;
    Engine::Subscription m_click;
    std::optional<Engine::Subscription> m_timer;
};

}
