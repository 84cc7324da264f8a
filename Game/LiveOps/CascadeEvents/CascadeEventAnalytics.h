#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::LiveOps::CascadeEvents {

using Services::Analytics::AnalyticsSender;

namespace CascadeEventAnalyticKeys {
inline constexpr const char* MainScreenPlacement = "main";
inline constexpr const char* GoldRushScreenPlacement = "gold_rush";
inline constexpr const char* CategoriesScreenPlacement = "category_challenge";
inline constexpr const char* CascadeTokenParameterName = "crowns";
}

struct CascadeTokenCollectedAnalyticsPayload {
    std::string liveOpsId;
    std::string liveOpsType;
    std::string tokenType;
    int32_t stageNumber = 1;
    int32_t finalCollectedTokensOnLevel = 0;
    std::string currentMultiplierType;
    int32_t currentMultiplierValue = 0;
};

struct CascadeTokenSpentAnalyticsPayload {
    std::string liveOpsId;
    std::string liveOpsType;
    std::string tokenType;
    int32_t stageNumber = 1;
    int32_t tokensAmount = 0;
    int32_t tokensDiff = 0;
};

class CascadeEventAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;

    void SendPopupShowEvent(const std::string& placement, const std::string& screenName);
    void SendTokenCollectedAnalytics(const CascadeTokenCollectedAnalyticsPayload& tokens);
    void SendTokenSpentAnalytics(const CascadeTokenSpentAnalyticsPayload& tokens);
};

}
