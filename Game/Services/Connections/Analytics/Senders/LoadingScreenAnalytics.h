#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

// Tells that the player has to wait, and for what. The placements are `LoadingScreenPlacementKeys`.
class LoadingScreenAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;

    // What the next loading screens are there for.
    void SetLoadingScreenAnalyticsPlacement(std::string placement) { m_placement = std::move(placement); }
    void SendLoadingScreenShowEvent() { SendLoadingScreenShowEvent(m_placement); }
    void SendLoadingScreenShowEvent(const std::string& placement);

private:
    std::string m_placement;
};

}
