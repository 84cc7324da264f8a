#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Interface/LiveOps/IWeekendRaceSystem.h"

namespace Game::LiveOps::WeekendRace {

namespace WeekendRaceAnalyticsKeys {
inline constexpr const char* LiveOpsId = "weekend_race";
inline constexpr const char* RaceStartPopup = "race_start";
inline constexpr const char* RaceStartPopupPlacement = "race_start";
inline constexpr const char* RaceStartAction = "start";
inline constexpr const char* RaceCloseAction = "close";
inline constexpr const char* RaceClaimAction = "claim";
inline constexpr const char* RaceInfoAction = "info";
inline constexpr const char* RaceTableScreen = "race";
inline constexpr const char* RaceStateNotStarted = "not_started";
inline constexpr const char* RaceStateActive = "active";
inline constexpr const char* RaceStateFinishedWin = "finished_win";
inline constexpr const char* RaceStateFinishedLose = "finished_lose";
inline constexpr const char* RaceStateStart = "start";
inline constexpr const char* RaceStateRestart = "restart";
inline constexpr const char* RaceStateRewardGranted = "reward_granted";
// Placements: the places in the game where the screens are opened.
inline constexpr const char* MainMenuWidget = "widget";
inline constexpr const char* AfterWin = "win";
inline constexpr const char* Forced = "in_game";
inline constexpr const char* RaceStart = "race_start";
inline constexpr const char* MainStart = "main";
inline constexpr const char* Main = "main";
}

class WeekendRaceAnalytics : public Services::Analytics::ILevelAnalyticsContributor, Services::Analytics::AnalyticsSender {
public:
    explicit WeekendRaceAnalytics(Engine::Container& services);

    void SendStartRacePopupShowEvent(const std::string& placement, const std::string& screenName);
    void SendStartRacePopupActionEvent(const std::string& placement, const std::string& screenName,
                                       const std::string& action);
    void SendScreenShowEvent(const std::string& placement, const std::string& screenName);
    void SendScreenActionEvent(const std::string& placement, const std::string& screenName, const std::string& action);
    // Sends the current state of the race, or `forcedState` if it is not empty.
    void SetRaceStateEvent(const std::string& forcedState = {});

    void Contribute(Services::Analytics::EventParams& event,
                    const Services::Analytics::LevelAnalyticsEventContext& level) override;

private:
    Services::LiveOps::WeekendRaceInfo Info() const;
    std::string State() const;
    Velmora::Analytics::EventValues Describe(const std::string& state) const;

    Services::LiveOps::IWeekendRaceSystem* m_race = Services().Try<Services::LiveOps::IWeekendRaceSystem>();
    std::vector<Engine::Subscription> m_subscriptions;
};

}
