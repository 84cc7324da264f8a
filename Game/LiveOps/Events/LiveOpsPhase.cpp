#include "Game/LiveOps/Events/LiveOpsPhase.h"

namespace Game::LiveOps::inline Events {

using namespace Services::Analytics::AnalyticsParams;

Velmora::Analytics::EventValues Describe(const LiveOpsPhase& phase) {
    return {{LiveOpsIDParameterName, phase.liveOpsId},
            {StageNum, phase.stageNum},
            {StageId, phase.stageId},
            {PhaseNum, phase.phaseNum},
            {TimeLeft, phase.timeLeft}};
}

Velmora::Analytics::EventValues DescribeTokens(const LiveOpsPhase& phase, const char* liveOpsType, const char* tokenType) {
    return {{LiveOpsIDParameterName, phase.liveOpsId},
            {LiveopsType, liveOpsType},
            {TokenType, tokenType},
            {StageNum, phase.stageNum},
            {PhaseNum, phase.phaseNum}};
}

}
