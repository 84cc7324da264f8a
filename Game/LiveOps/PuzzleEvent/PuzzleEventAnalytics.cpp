#include "Game/LiveOps/PuzzleEvent/PuzzleEventAnalytics.h"

#include <cstdlib>

namespace Game::LiveOps::PuzzleEvent {

using namespace Services::Analytics;
using namespace Services::Analytics::AnalyticsParams;
using Velmora::Analytics::EventValues;

namespace Keys = PuzzleEventAnalyticsKeys;

void PuzzleEventAnalytics::SendPopupShowEvent(const std::string& screenName, const std::string& placement) {
    Send(EventParams(AnalyticsEvents::PopupShow,
                     {{ScreenName, screenName}, {Placement, placement}, {UiVersion, Properties().GetUiVersion()}}));
}

static EventValues DescribeTokens(const PuzzleEventLiveOpsData& event, int32_t diff, int32_t tokensAmount) {
    return {{LiveOpsIDParameterName, event.liveOpsId},
            {LiveopsType, event.liveOpsType},
            {TokenType, Keys::TokenType},
            {StageNum, event.stageNum},
            {PhaseNum, event.phaseNum},
            {TokensAmount, tokensAmount},
            {TokensDiff, std::abs(diff)}};
}

void PuzzleEventAnalytics::SendTokensCollectedEvent(int32_t diff, int32_t tokensAmount, const PuzzleEventLiveOpsData& event,
                                                    int32_t levelOrderDelta) {
    EventParams collected(AnalyticsEvents::TokenCollected, DescribeTokens(event, diff, tokensAmount));
    Send(collected.Add(MultiplierType, Keys::TokensMultiplierType)
             .Add(MultiplierValue, Keys::TokensMultiplierValue)
             .Add(LevelOrder, Properties().GetLevelOrder() - 1 + levelOrderDelta));
}

void PuzzleEventAnalytics::SendTokenSpentEvent(int32_t diff, int32_t tokensAmount, const PuzzleEventLiveOpsData& event) {
    EventParams spent(AnalyticsEvents::TokenSpent, DescribeTokens(event, diff, tokensAmount));
    Send(spent.Add(LevelOrder, Properties().GetLevelOrder()));
}

void PuzzleEventAnalytics::SendItemCollectedEvent(const std::string& itemName, const std::string& source, int32_t amount,
                                                  int32_t diff, const std::string& contentId) {
    Send(EventParams(AnalyticsEvents::ItemCollected, {{ItemName, itemName},
                                                      {Source, source},
                                                      {ItemAmount, amount},
                                                      {ItemDiff, diff},
                                                      {ContentId, contentId},
                                                      {LevelOrder, Properties().GetLevelOrder()}}));
}

void PuzzleEventAnalytics::SendPhaseStartEvent(const PuzzleEventLiveOpsData& event, int32_t secondsLeft) {
    Send(EventParams(AnalyticsEvents::LiveOpsPhaseStart, {{LiveOpsIDParameterName, event.liveOpsId},
                                                          {StageNum, event.stageNum},
                                                          {PhaseNum, event.phaseNum},
                                                          {TimeLeft, secondsLeft}}));
}

void PuzzleEventAnalytics::SendPhaseFinishEvent(const PuzzleEventLiveOpsData& event, int32_t secondsLeft,
                                                int32_t phaseSeconds) {
    Send(EventParams(AnalyticsEvents::LiveOpsPhaseFinish, {{LiveOpsIDParameterName, event.liveOpsId},
                                                           {StageNum, event.stageNum},
                                                           {PhaseNum, event.phaseNum},
                                                           {TimeToStepKey, phaseSeconds},
                                                           {TimeLeft, secondsLeft}}));
}

}
