#pragma once

#include "Game/LiveOps/Events/WeeklyEvent.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceRivals.h"
#include "Game/Services/Interface/LiveOps/IWeekendRaceSystem.h"

namespace Game::LiveOps::WeekendRace {

// A weekly event from Friday to Monday in which the player races against four bots. Each won level moves the player's
// boat forward, and the first three boats get a chest. There can be several races in one weekend. A player who comes
// first moves on to the next stage, whose races are longer. Any other place leads back to the first stage.
class WeekendRaceSystem : public WeeklyEvent, public Services::LiveOps::IWeekendRaceSystem {
public:
    static constexpr int32_t MinWinnerPlace = 3;
    static constexpr auto DebugRaceDuration = std::chrono::minutes(180);

    explicit WeekendRaceSystem(Engine::Container& services);

    // Fired when the player has joined a race or claimed its result, and when the boats may have moved.
    Engine::Signal<> RaceChanged;

    bool IsInitialized() const override { return IsInteractionAvailable(); }
    bool IsJoined() const override { return Event().activeRaceData.has_value(); }
    bool IsRaceFinished() const override { return IsJoined() && Event().activeRaceData->isFinished; }
    int32_t RaceNumber() const override { return Event().raceNumber; }
    std::optional<UtcTime> CurrentTime() const override { return Now(); }
    UtcTime EndDate() const override { return Run().period.end; }
    std::optional<Services::LiveOps::WeekendRaceInfo> WeekendRaceInfo() const override;

    int32_t Stage() const;
    // The number of levels to win in the current race, or in the next one if the player is in no race.
    int32_t LevelsGoal() const;
    // The time until a player without a race can join one. Zero if that is possible now. Empty if the time is unknown, or
    // if the player has won all levels.
    std::optional<Ticks> TimeToNextRace() const;
    // The first entry is the player. Empty if the player is in no race.
    std::vector<WeekendRaceParticipant> Participants() const;
    void MarkParticipantsSeen();
    // Empty if there is no prize for this place.
    std::vector<Services::Rewards::GameRewardEntry> GetRewardForPlace(int32_t place) const;

    // Throws if the names of the rivals cannot be loaded. Then nothing has changed.
    Task<> JoinRace();
    // Gives the player the prize of the finished race, and removes the race, so that the player can join the next one.
    // Does nothing if no race is finished.
    void ClaimResult();
    // Updates the progress of the rivals, and checks whether the race is finished.
    void UpdateData();

    bool IsEnabledForPlayer() const { return IsEnabled() && MayBegin(Occasion::Other) && HasLevelsToWin(); }
    // Whether the player is in a run of the event, even between its races.
    bool IsInteractionAvailable() const;
    bool IsWidgetAvailable() const { return MayJoin() || (IsInteractionAvailable() && IsJoined()); }

    // ShouldExitToMain returns whether RunMainMenuFlow has a popup to show: the result of a finished race, or an
    // invitation to join a race. The invitation appears when the event begins, and directly after a race in which the
    // player came first. After any other race, and after a restart of the game, it waits until the player has won a
    // level.
    bool ShouldExitToMain() const override;
    Task<> RunMainMenuFlow() override;

    // Each task ends when the player has closed the window. ShowJoinPopup returns whether the player has joined. If so,
    // it also shows the race table.
    Task<bool> ShowJoinPopup(std::string placement);
    Task<> ShowRaceTable(std::string placement);
    Task<> ShowTutorialPopup();
    bool IsTutorialShown() const { return Event().isTutorialShown; }

    Task<> InitializeAsync() override;

private:
    EventRun Run() const override;
    std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const override;
    bool MayBegin(Occasion occasion) const override;
    bool ContinuesAfterTimeUp() const override { return IsJoined(); }
    void Begin(const Period& period) override;
    void End() override;
    void OnLevelWon() override;
    void OnHome() override;

    bool MayJoin() const;
    bool IsWelcomePopupReady() const;
    bool IsForceJoinPopupAvailable() const;
    Task<> TryShowForceJoinPopup(std::string placement);
    std::string GetPlacement() const;

    const Configuration::WeekendRaceConfig& Config() const { return Get<Configuration::WeekendRaceConfig>(); }
    const WeekendRaceStageConfig& CurrentStage() const { return Config().stages.at(static_cast<size_t>(Stage() - 1)); }
    Saves::WeekendRaceEventData& Event() const { return Data<Saves::WeekendRaceEventData>(); }
    int32_t CurrentLevel() const { return LevelNumber() - 1; }

    bool m_isMainStartPlacement = true;  // until the main screen has been shown once
    bool m_isWin = false;                // a level was won since the main screen was last shown
    bool m_isJoinPopupShowing = false;
    // The number of levels to win before the next invitation.
    int32_t m_levelsForNextForceJoinPopup = 1;
    // The player's level when the game was started, or when the result of the last race was claimed.
    int32_t m_lastPlayerLevel = 0;
    bool m_shouldShowForceJoinPopup = true;  // false after an invitation, until the result of a race is claimed
};

}
