#include "Game/LiveOps/TokenEventsAnalytics.h"

#include <cstdlib>

#include "Game/Services/Analytics/ContextJson.h"
#include "Game/Services/Analytics/TutorialAnalytics.h"
#include "Modules/Utils/TimeText.h"

namespace Game::LiveOps {

using namespace Services::Analytics;
using namespace Services::Analytics::AnalyticsParams;
using Velmora::Analytics::EventValues;

static EventValues Describe(const LiveOpsPhase& phase) {
    return {{LiveOpsIDParameterName, phase.liveOpsId},
            {StageNum, phase.stageNum},
            {StageId, phase.stageId},
            {PhaseNum, phase.phaseNum},
            {TimeLeft, phase.timeLeft}};
}

// ---- Digging

namespace Digging = DiggingAnalyticsKeys;

void DiggingAnalytics::SendPopupShow(const std::string& eventId, const std::string& popupType) {
    Send(EventParams(AnalyticsEvents::PopupShow,
                     {{ScreenName, Digging::ScreenDiggingEvent},
                      {Context, WriteContext({{"digging_event_id", eventId}, {"popup_type", popupType}})},
                      {UiVersion, Properties().GetUiVersion()}}));
}

void DiggingAnalytics::SendPopupClick(const std::string& eventId, const std::string& popupType, const std::string& action) {
    Send(EventParams(AnalyticsEvents::PopupClick,
                     {{ScreenName, Digging::ScreenDiggingEvent},
                      {Context, WriteContext({{"digging_event_id", eventId}, {"popup_type", popupType}})},
                      {Action, action},
                      {UiVersion, Properties().GetUiVersion()}}));
}

static EventValues DescribeOffer(const std::string& eventId, const std::string& uiVersion, const std::string& contentId,
                                 int32_t offerIteration) {
    return {{ScreenName, Digging::ScreenDiggingOffer},
            {Context, WriteContext({{"digging_event_id", eventId}})},
            {UiVersion, uiVersion},
            {ContentId, contentId},
            {OfferIteration, offerIteration}};
}

void DiggingAnalytics::SendOfferOnboardingShow(const std::string& eventId, const std::string& contentId,
                                               int32_t offerIteration) {
    Send(EventParams(AnalyticsEvents::PopupShow,
                     DescribeOffer(eventId, Properties().GetUiVersion(), contentId, offerIteration)));
}

void DiggingAnalytics::SendOfferClick(const std::string& eventId, const std::string& action, const std::string& contentId,
                                      int32_t offerIteration) {
    EventParams event(AnalyticsEvents::PopupClick,
                      DescribeOffer(eventId, Properties().GetUiVersion(), contentId, offerIteration));
    Send(event.Add(Action, action));
}

void DiggingAnalytics::SendTutorialStep(int32_t step, int32_t seconds) {
    Get<TutorialAnalytics>().SendTutorialStepEvent({.step = step,
                                                    .seconds = seconds,
                                                    .placement = TutorialPlacement::Digging,
                                                    .tutorialType = Digging::TutorialType,
                                                    .levelOrder = Properties().GetLevelOrder()});
}

std::string DiggingAnalytics::BuildItemContentId(const std::string& eventId, int32_t stage, int32_t phase) {
    return WriteContext({{"digging_event_id", eventId}, {StageNum, stage}, {PhaseNum, phase}});
}

void DiggingAnalytics::SendScreenShow(const std::string& eventId, int32_t stage, int32_t phase) {
    Send(EventParams(AnalyticsEvents::ScreenShow, {{Placement, Digging::PlacementDigging},
                                                   {ScreenName, Digging::ScreenDigging},
                                                   {Context, BuildItemContentId(eventId, stage, phase)},
                                                   {UiVersion, Properties().GetUiVersion()}}));
}

void DiggingAnalytics::SendPhaseStart(const LiveOpsPhase& phase) {
    Send(EventParams(AnalyticsEvents::LiveOpsPhaseStart, Describe(phase)));
}

void DiggingAnalytics::SendPhaseFinish(const LiveOpsPhase& phase, int32_t secondsSpent) {
    EventParams event(AnalyticsEvents::LiveOpsPhaseFinish, Describe(phase));
    Send(event.Add(TimeToStepKey, secondsSpent).Add(Reason, Digging::FinishReason));
}

static EventValues DescribeSpade(const LiveOpsPhase& phase) {
    return {{LiveOpsIDParameterName, phase.liveOpsId},
            {LiveopsType, Digging::LiveOpsType},
            {TokenType, Digging::TokenType},
            {StageNum, phase.stageNum},
            {PhaseNum, phase.phaseNum}};
}

void DiggingAnalytics::SendTokenCollected(const LiveOpsPhase& phase, const std::string& tokenSource) {
    EventParams event(AnalyticsEvents::TokenCollected, DescribeSpade(phase));
    Send(event.Add(TokenSource, tokenSource));
}

void DiggingAnalytics::SendTokenSpent(const LiveOpsPhase& phase) {
    Send(EventParams(AnalyticsEvents::TokenSpent, DescribeSpade(phase)));
}

// ---- The puzzle event

namespace Puzzle = PuzzleEventAnalyticsKeys;

void PuzzleEventAnalytics::SendPopupShowEvent(const std::string& screenName, const std::string& placement) {
    Send(EventParams(AnalyticsEvents::PopupShow,
                     {{ScreenName, screenName}, {Placement, placement}, {UiVersion, Properties().GetUiVersion()}}));
}

static EventValues DescribeTokens(const PuzzleEventLiveOpsData& event, int32_t diff, int32_t tokensAmount) {
    return {{LiveOpsIDParameterName, event.liveOpsId},
            {LiveopsType, event.liveOpsType},
            {TokenType, Puzzle::TokenType},
            {StageNum, event.stageNum},
            {PhaseNum, event.phaseNum},
            {TokensAmount, tokensAmount},
            {TokensDiff, std::abs(diff)}};
}

void PuzzleEventAnalytics::SendTokensCollectedEvent(int32_t diff, int32_t tokensAmount, const PuzzleEventLiveOpsData& event,
                                                    int32_t levelOrderDelta) {
    EventParams collected(AnalyticsEvents::TokenCollected, DescribeTokens(event, diff, tokensAmount));
    Send(collected.Add(MultiplierType, Puzzle::TokensMultiplierType)
             .Add(MultiplierValue, Puzzle::TokensMultiplierValue)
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

// ---- The endless treasure

namespace Treasure = EndlessTreasureAnalyticsKeys;

std::string EndlessTreasureEventAnalytics::BuildEventId(Engine::UtcTime periodStart) {
    return Treasure::EventIdPrefix + Velmora::Utils::WriteTime(periodStart, "_%Y%m%d");
}

static std::string DescribeScreen(const std::string& eventId, const std::string& screenType, bool resourceEnabled) {
    return WriteContext(
        {{"endless_treasure_id", eventId}, {"event_screen_type", screenType}, {"resource_enabled", resourceEnabled}});
}

void EndlessTreasureEventAnalytics::SendScreenShow(const std::string& eventId, const std::string& screenType,
                                                   bool resourceEnabled) {
    Send(EventParams(AnalyticsEvents::ScreenShow, {{Placement, Treasure::ScreenPlacementMain},
                                                   {ScreenName, Treasure::ScreenName},
                                                   {Context, DescribeScreen(eventId, screenType, resourceEnabled)},
                                                   {UiVersion, Properties().GetUiVersion()}}));
}

void EndlessTreasureEventAnalytics::SendScreenAction(const std::string& eventId, const std::string& screenType,
                                                     bool resourceEnabled, const std::string& action) {
    Send(EventParams(AnalyticsEvents::ScreenAction, {{ScreenName, Treasure::ScreenName},
                                                     {Action, action},
                                                     {Context, DescribeScreen(eventId, screenType, resourceEnabled)},
                                                     {UiVersion, Properties().GetUiVersion()}}));
}

void EndlessTreasureEventAnalytics::SendPhaseStart(const LiveOpsPhase& phase) {
    Send(EventParams(AnalyticsEvents::LiveOpsPhaseStart, Describe(phase)));
}

void EndlessTreasureEventAnalytics::SendPhaseFinish(const LiveOpsPhase& phase, int32_t secondsSpent,
                                                    const std::string& reason) {
    EventParams event(AnalyticsEvents::LiveOpsPhaseFinish, Describe(phase));
    Send(event.Add(TimeToStepKey, secondsSpent).Add(Reason, reason));
}

void EndlessTreasureEventAnalytics::SendTokenCollected(const LiveOpsPhase& phase, int32_t tokensAmount, int32_t tokensDiff) {
    Send(EventParams(AnalyticsEvents::TokenCollected, {{LiveOpsIDParameterName, phase.liveOpsId},
                                                       {LiveopsType, Treasure::LiveOpsType},
                                                       {TokenType, Treasure::TokenType},
                                                       {StageNum, phase.stageNum},
                                                       {PhaseNum, phase.phaseNum},
                                                       {TokensAmount, tokensAmount},
                                                       {TokensDiff, tokensDiff},
                                                       {TokenSource, Treasure::TokenSourceStageOpen}}));
}

// ---- Cascade events

void CascadeEventAnalytics::SendPopupShowEvent(const std::string& placement, const std::string& screenName) {
    EventParams event(AnalyticsEvents::PopupShow,
                      {{Placement, placement}, {ScreenName, screenName}, {LevelOrder, Properties().GetLevelOrder()}});
    Properties().AddEconomySnapshot(event);
    Send(event.Add(UiVersion, Properties().GetUiVersion()));
}

// The phase is a text here; whoever reads the events knows it so.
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
