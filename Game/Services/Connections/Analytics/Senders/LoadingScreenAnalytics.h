#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

// Reports that a loading screen is shown. The placement is one of `LoadingScreenPlacementKeys`.
class LoadingScreenAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;

    void SetLoadingScreenAnalyticsPlacement(std::string placement) { m_placement = std::move(placement); }
    void SendLoadingScreenShowEvent() { SendLoadingScreenShowEvent(m_placement); }
    void SendLoadingScreenShowEvent(const std::string& placement);

private:
    std::string m_placement;
};

}
