#include "Game/LiveOps/CascadeEvents/CascadeEventAnalytics.h"

namespace Game::LiveOps::CascadeEvents {

using namespace Services::Analytics;
using namespace Services::Analytics::AnalyticsParams;
using Velmora::Analytics::EventValues;

void CascadeEventAnalytics::SendPopupShowEvent(const std::string& placement, const std::string& screenName) {
    EventParams event(AnalyticsEvents::PopupShow,
                      {{Placement, placement}, {ScreenName, screenName}, {LevelOrder, Properties().GetLevelOrder()}});
    Properties().AddEconomySnapshot(event);
    Send(event.Add(UiVersion, Properties().GetUiVersion()));
}

// The phase number in analytics events. It is always 1, because cascade events have only one phase.
static constexpr const char* DefaultStageNumber = "1";

void CascadeEventAnalytics::SendTokenCollectedAnalytics(const CascadeTokenCollectedAnalyticsPayload& tokens) {
    if (tokens.finalCollectedTokensOnLevel < 1) return;
    Send(EventParams(AnalyticsEvents::TokenCollected, {{LiveOpsIDParameterName, tokens.liveOpsId},
                                                       {LiveopsType, tokens.liveOpsType},
                                                       {TokenType, tokens.tokenType},
                                                       {StageNum, tokens.stageNumber},
                                                       {PhaseNum, DefaultStageNumber},
                                                       {TokensAmount, tokens.finalCollectedTokensOnLevel},
                                                       {TokensDiff, tokens.finalCollectedTokensOnLevel},
                                                       {MultiplierType, tokens.currentMultiplierType},
                                                       {MultiplierValue, tokens.currentMultiplierValue},
                                                       {LevelOrder, Properties().GetLevelOrder() + 1}}));
}

void CascadeEventAnalytics::SendTokenSpentAnalytics(const CascadeTokenSpentAnalyticsPayload& tokens) {
    Send(EventParams(AnalyticsEvents::TokenSpent, {{LiveOpsIDParameterName, tokens.liveOpsId},
                                                   {LiveopsType, tokens.liveOpsType},
                                                   {TokenType, tokens.tokenType},
                                                   {StageNum, tokens.stageNumber},
                                                   {PhaseNum, DefaultStageNumber},
                                                   {TokensAmount, tokens.tokensAmount},
                                                   {TokensDiff, tokens.tokensDiff},
                                                   {LevelOrder, Properties().GetLevelOrder() + 1}}));
}

}
