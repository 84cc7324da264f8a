#pragma once

#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceRivals.h"
#include "Game/Services/Interface/LiveOps/IWeekendRaceSystem.h"

namespace Game::LiveOps::WeekendRace {

// From Friday to Monday the player can race against four others: a boat moves on with every won level, and the first three at
// the finish get a chest. One race follows the other. Whoever wins comes to the next stage, anybody else back to the first. A
// race that has been joined goes on when the weekend is over, and what was won in it waits for as long as it takes.
class WeekendRaceSystem : public WeeklyEvent, public Services::LiveOps::IWeekendRaceSystem {
public:
    static constexpr int32_t MinWinnerPlace = 3;
    static constexpr auto DebugRaceDuration = std::chrono::minutes(180);  // of one that testers start

    explicit WeekendRaceSystem(Engine::Container& services);

    // A race was joined, has moved on or has been claimed.
    Engine::Signal<> RaceChanged;

    bool IsInitialized() const override { return IsInteractionAvailable(); }
    bool IsJoined() const override { return Event().activeRaceData.has_value(); }
    bool IsRaceFinished() const override { return IsJoined() && Event().activeRaceData->isFinished; }
    int32_t RaceNumber() const override { return Event().raceNumber; }
    std::optional<UtcTime> CurrentTime() const override { return Now(); }
    UtcTime EndDate() const override { return Run().period.end; }
    std::optional<Services::LiveOps::WeekendRaceInfo> WeekendRaceInfo() const override;

    int32_t Stage() const;
    // How many levels have to be won in this race, or in the one that can be joined.
    int32_t LevelsGoal() const;
    // Until somebody who has no race can join one. Zero if they can now, or if nobody knows.
    Ticks TimeToNextRace() const;
    // The player first. None without a race.
    std::vector<WeekendRaceParticipant> Participants() const;
    void MarkParticipantsSeen();
    // Nothing if this place gets none.
    std::vector<Services::Rewards::GameRewardEntry> GetRewardForPlace(int32_t place) const;

    // Throws if there is nobody to race against; then nothing has changed.
    Task<> JoinRace();
    // Gives what the player has won, if anything, and ends the race. Nothing happens before it is finished.
    void ClaimResult();
    // Lets the rivals sail on.
    void UpdateData();

    // Whether it is for players of this level.
    bool IsEnabledForPlayer() const { return IsEnabled() && MayBegin(Occasion::Other); }
    // Whether there is anything that the player can do.
    bool IsInteractionAvailable() const;
    bool IsWidgetAvailable() const { return IsInteractionAvailable() && (IsRunning() || IsJoined()); }

    // On the main screen: an invitation at the beginning, others after won levels, and a race that has finished.
    bool ShouldExitToMain() const override;
    Task<> RunMainMenuFlow() override;

    // Each ends when the player is done with the window. `placement` is from where it was opened, for analytics.
    Task<bool> ShowJoinPopup(std::string placement);  // whether they have joined. The race follows then
    Task<> ShowRaceTable(std::string placement);
    Task<> ShowTutorialPopup();
    bool IsTutorialShown() const { return Event().isTutorialShown; }

    Task<> InitializeAsync() override;

private:
    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const override;
    bool MayBegin(Occasion occasion) const override;
    bool IsOwed() const override { return IsJoined(); }
    void Begin(const Period& period) override;
    void End() override;
    void OnLevelWon() override;
    void OnHome() override;

    bool IsWelcomePopupReady() const;
    bool IsForceJoinPopupAvailable() const;
    Task<> TryShowForceJoinPopup(std::string placement);
    std::string GetPlacement() const;

    const Configuration::WeekendRaceConfig& Config() const { return Get<Configuration::WeekendRaceConfig>(); }
    const WeekendRaceStageConfig& CurrentStage() const { return Config().stages.at(static_cast<size_t>(Stage() - 1)); }
    Saves::WeekendRaceEventData& Event() const { return Data<Saves::WeekendRaceEventData>(); }
    int32_t CurrentLevel() const { return LevelNumber() - 1; }

    bool m_isMainStartPlacement = true;  // until the player has been home once
    bool m_isWin = false;                // since then
    bool m_isJoinPopupShowing = false;
    // Whoever has not joined is asked once more after so many won levels.
    int32_t m_levelsForNextForceJoinPopup = 1;
    int32_t m_lastPlayerLevel = 0;
    bool m_shouldShowForceJoinPopup = true;
};

}
