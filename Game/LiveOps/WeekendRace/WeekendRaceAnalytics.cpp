#include "Game/LiveOps/WeekendRace/WeekendRaceAnalytics.h"

#include "Engine/Frame/Frame.h"
#include "Game/Services/Connections/Analytics/ContextJson.h"

namespace Game::LiveOps::WeekendRace {

using namespace Services::Analytics;
using namespace Services::Analytics::AnalyticsParams;
using namespace WeekendRaceAnalyticsKeys;

static constexpr int32_t MinPlaceForWin = 3;

WeekendRaceAnalytics::WeekendRaceAnalytics(Engine::Container& services) : AnalyticsSender(services) {
    if (!m_race) return;
    m_subscriptions.push_back(m_race->RaceStarted.Subscribe(
        [this] { SetRaceStateEvent(m_race->RaceNumber() > 1 ? RaceStateRestart : RaceStateStart); }));
    m_subscriptions.push_back(m_race->RaceFinished.Subscribe(
        [this] { SetRaceStateEvent(Info().playerPlace <= MinPlaceForWin ? RaceStateFinishedWin : RaceStateFinishedLose); }));
    m_subscriptions.push_back(m_race->RaceRewardGranted.Subscribe([this] {
        if (Info().playerPlace <= MinPlaceForWin) SetRaceStateEvent(RaceStateRewardGranted);
    }));
}

// ---- State of the race

Services::LiveOps::WeekendRaceInfo WeekendRaceAnalytics::Info() const {
    const auto info = m_race ? m_race->WeekendRaceInfo() : std::nullopt;
    return info.value_or(Services::LiveOps::WeekendRaceInfo{.playerProgress = -1});
}

std::string WeekendRaceAnalytics::State() const {
    if (!m_race || !m_race->IsJoined()) return RaceStateNotStarted;
    if (!m_race->IsRaceFinished()) return RaceStateActive;
    return Info().playerPlace <= MinPlaceForWin ? RaceStateFinishedWin : RaceStateFinishedLose;
}

Velmora::Analytics::EventValues WeekendRaceAnalytics::Describe(const std::string& state) const {
    const auto info = Info();
    int32_t secondsLeft = 0;
    if (m_race) {
        const Engine::UtcTime now = m_race->CurrentTime().value_or(Get<Engine::Frame>().Clock().UtcNow());
        secondsLeft =
            static_cast<int32_t>(std::chrono::duration_cast<std::chrono::seconds>(m_race->EndDate() - now).count());
    }
    return {{RaceId, info.raceId},
            {RaceState, state},
            {RaceLevelsGoal, info.levelsGoal},
            {RaceLevelsDone, info.playerProgress},
            {RacePlace, info.playerPlace},
            {RaceRemainSec, secondsLeft}};
}

// ---- Analytics events

static std::string DescribeStart(const Services::LiveOps::WeekendRaceInfo& info) {
    return WriteContext({{RaceId, info.raceId}, {RaceLevelsGoal, info.levelsGoal}});
}

void WeekendRaceAnalytics::SendStartRacePopupShowEvent(const std::string& placement, const std::string& screenName) {
    EventParams event(AnalyticsEvents::PopupShow, {{LiveOpsIDParameterName, Info().calendarRunId},
                                                   {Placement, placement},
                                                   {ScreenName, screenName},
                                                   {LevelType, Properties().GetLevelType()},
                                                   {LevelOrder, Properties().GetLevelOrder()}});
    Properties().AddEconomySnapshot(event);
    Send(event.Add(Context, DescribeStart(Info())).Add(UiVersion, Properties().GetUiVersion()));
}

void WeekendRaceAnalytics::SendStartRacePopupActionEvent(const std::string& placement, const std::string& screenName,
                                                         const std::string& action) {
    Send(EventParams(AnalyticsEvents::PopupClick, {{LiveOpsIDParameterName, Info().calendarRunId},
                                                   {Placement, placement},
                                                   {ScreenName, screenName},
                                                   {Action, action},
                                                   {LevelType, Properties().GetLevelType()},
                                                   {LevelOrder, Properties().GetLevelOrder()},
                                                   {Context, DescribeStart(Info())},
                                                   {UiVersion, Properties().GetUiVersion()}}));
}

void WeekendRaceAnalytics::SendScreenShowEvent(const std::string& placement, const std::string& screenName) {
    EventParams event(AnalyticsEvents::ScreenShow, {{LiveOpsIDParameterName, Info().calendarRunId},
                                                    {Placement, placement},
                                                    {ScreenName, screenName},
                                                    {LevelType, Properties().GetLevelType()},
                                                    {LevelOrder, Properties().GetLevelOrder()}});
    Properties().AddEconomySnapshot(event);
    Send(event.Add(Context, WriteContext(Describe(State()))).Add(UiVersion, Properties().GetUiVersion()));
}

void WeekendRaceAnalytics::SendScreenActionEvent(const std::string& placement, const std::string& screenName,
                                                 const std::string& action) {
    Send(EventParams(AnalyticsEvents::ScreenAction, {{LiveOpsIDParameterName, Info().calendarRunId},
                                                     {Placement, placement},
                                                     {ScreenName, screenName},
                                                     {Action, action},
                                                     {LocaleName, Properties().GetLocaleCode()},
                                                     {Context, WriteContext(Describe(State()))},
                                                     {UiVersion, Properties().GetUiVersion()}}));
}

void WeekendRaceAnalytics::SetRaceStateEvent(const std::string& forcedState) {
    EventParams event(AnalyticsEvents::RaceStateChanged, {{LiveOpsIDParameterName, Info().calendarRunId}});
    for (auto& [key, value] : Describe(forcedState.empty() ? State() : forcedState)) event.Add(key, value);
    Send(event);
}

void WeekendRaceAnalytics::Contribute(EventParams& event, const LevelAnalyticsEventContext& level) {
    if (!level.isLevelWon || event.eventName != AnalyticsEvents::FinishLevel) return;
    if (!m_race || !m_race->IsInitialized() || !m_race->IsJoined()) return;
    const auto info = Info();
    if (info.raceId.empty() || info.playerProgress < 0) return;
    // The event is sent before the won level counts in the race.
    event.Add(RaceId, info.raceId).Add(RaceLevelsDone, info.playerProgress + (m_race->IsRaceFinished() ? 0 : 1));
}

}
