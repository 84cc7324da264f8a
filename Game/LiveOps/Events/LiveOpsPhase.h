#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::LiveOps::inline Events {

// Where the player is in an event. Stages and phases count from 1, and the time that is left is in seconds.
struct LiveOpsPhase {
    std::string liveOpsId;  // of this run of it
    int32_t stageNum = 1;
    std::string stageId;
    int32_t phaseNum = 1;
    int32_t timeLeft = 0;
};

// What analytics is told of it.
Velmora::Analytics::EventValues Describe(const LiveOpsPhase& phase);
// What it is told of the tokens that are collected or spent in it.
Velmora::Analytics::EventValues DescribeTokens(const LiveOpsPhase& phase, const char* liveOpsType, const char* tokenType);

}
