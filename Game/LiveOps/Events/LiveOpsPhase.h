#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::LiveOps::inline Events {

// The player's position in an event. Stages and phases count from 1, and the time left is in seconds.
struct LiveOpsPhase {
    std::string liveOpsId;  // id of the event's run
    int32_t stageNum = 1;
    std::string stageId;
    int32_t phaseNum = 1;
    int32_t timeLeft = 0;
};

Velmora::Analytics::EventValues Describe(const LiveOpsPhase& phase);
Velmora::Analytics::EventValues DescribeTokens(const LiveOpsPhase& phase, const char* liveOpsType, const char* tokenType);

}
