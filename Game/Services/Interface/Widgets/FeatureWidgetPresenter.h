#pragma once

#include <set>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Interface/Widgets/FeatureWidgetViewBase.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Widgets {

// Runs the action of a feature when its button is tapped. The action continues even if the main screen closes.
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
