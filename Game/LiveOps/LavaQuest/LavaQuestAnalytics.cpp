#include "Game/LiveOps/LavaQuest/LavaQuestAnalytics.h"

#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Game/Services/Connections/Analytics/Senders/TutorialAnalytics.h"

namespace Game::LiveOps::LavaQuest {

using namespace Services::Analytics;
using namespace Services::Analytics::AnalyticsParams;

static constexpr int32_t CooldownPhase = -1, WaitingJoinPhase = 0;

void LavaQuestAnalytics::SendStartPopupShowEvent(const std::string& placement) {
    const std::string context =
        WriteContext({{LavaQuestEventId, m_state.CurrentCalendarRunId()}, {StageNum, m_state.Stage() + 1}});
    m_screens.SendPopupShowEvent({.placement = placement, .screenName = ScreenAnalyticsKeys::LavaQuest, .context = context});
}

void LavaQuestAnalytics::SendLavaQuestWindowShowEvent(const std::string& placement, int32_t competitorsCount) {
    m_screens.SendScreenShowEvent(placement, ScreenAnalyticsKeys::LavaQuest,
                                  WriteContext({{LavaQuestEventId, m_state.CurrentCalendarRunId()},
                                                {StageNum, m_state.Stage() + 1},
                                                {PhaseNum, m_state.PassedSteps() + 1},
                                                {"phase_num_competitors", competitorsCount}}));
}

void LavaQuestAnalytics::SendPopupClickEvent(const std::string& placement, const std::string& action) {
    m_screens.SendPopupActionEvent({.placement = placement,
                                    .screenName = ScreenAnalyticsKeys::LavaQuest,
                                    .action = action,
                                    .context = WriteContext({{LavaQuestEventId, m_state.CurrentCalendarRunId()}})});
}

void LavaQuestAnalytics::SendTutorialStepEvent(int32_t step, int32_t seconds) {
    Get<TutorialAnalytics>().SendTutorialStepEvent({.step = step,
                                                    .seconds = seconds,
                                                    .placement = TutorialPlacement::LavaQuest,
                                                    .tutorialType = ScreenAnalyticsKeys::LavaQuest});
}

void LavaQuestAnalytics::SendPhaseStartEvent() {
    Send(EventParams(AnalyticsEvents::LiveOpsPhaseStart, {{LiveOpsIDParameterName, m_state.CurrentCalendarRunId()},
                                                          {StageNum, m_state.Stage() + 1},
                                                          {PhaseNum, m_state.PassedSteps() + 1},
                                                          {TimeLeft, m_state.TimeLeftSeconds()},
                                                          {Seed, m_state.Seed()}}));
}

void LavaQuestAnalytics::SendPhaseFinishEvent(const std::string& reason) {
    Send(EventParams(AnalyticsEvents::LiveOpsPhaseFinish, {{LiveOpsIDParameterName, m_state.CurrentCalendarRunId()},
                                                           {StageNum, m_state.Stage() + 1},
                                                           {PhaseNum, m_state.PassedSteps() + 1},
                                                           {TimeLeft, m_state.TimeLeftSeconds()},
                                                           {TimeToStepKey, m_state.PhaseGameTimeSeconds()},
                                                           {Reason, reason}}));
}

void LavaQuestAnalyticsContributor::Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& context) {
    if (context.contextOverrideJson && event.Has(ScreenName, ScreenAnalyticsKeys::LavaQuest)) {
        event.Add(Context, *context.contextOverrideJson);
    }
}

void LavaQuestAnalyticsContributor::Contribute(EventParams& event, const LevelAnalyticsEventContext&) {
    const auto* quest = Services().Try<ILavaQuestAnalyticsState>();
    if (!quest || !quest->IsEventStarted()) return;
    const int32_t phase = quest->IsOnCooldown()    ? CooldownPhase
                          : quest->IsWaitingJoin() ? WaitingJoinPhase
                                                   : quest->PassedSteps() + 1;
    event.Add(LavaQuestEventId, quest->CurrentCalendarRunId())
        .Add(LavaQuestPhase, phase)
        .Add(LavaQuestStage, quest->Stage() + 1);
}

}
