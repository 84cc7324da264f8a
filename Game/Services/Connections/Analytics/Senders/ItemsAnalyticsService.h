#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Connections/Analytics/Senders/IItemsAnalyticsService.h"

namespace Game::Services::Analytics::inline Senders {

class ItemsAnalyticsService : public IItemsAnalyticsService, AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void TrackItemCollected(const ItemsCollected& items) override;
    void TrackItemUsed(const ItemsUsed& items) override;
};

}
