#pragma once

#include "Engine/Records/StoredTime.h"
#include "Game/LiveOps/LiveOpsModule.h"
#include "Game/LiveOps/WeeklyPeriod.h"
#include "Game/MainScreen/IMainScreenEntryListener.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::LiveOps::inline Events {

// The occasion on which an event checks whether a run should begin. Some events begin only after a won level.
enum class Occasion : uint8_t { Other, Win };

// Base of events that are repeated, usually every week. Each repetition is called a run. A run begins when the player
// may take part. It ends when its time is up and the player has nothing left to do or to claim. No run begins or ends
// in the middle of a level.
class WeeklyEvent : public LiveOpsModule, public MainScreen::IMainScreenEntryListener {
public:
    using LiveOpsModule::LiveOpsModule;

    // Fired when the event has changed, for example when a run has begun or ended, or when the server's time has become
    // known.
    Engine::Signal<> Changed;

    // The server's time. Empty while it is unknown.
    std::optional<UtcTime> Now() const { return m_serverTime.SyncedUtcTime(); }
    // Whether the player is in a run. A run may continue after its time is up, until everything is claimed.
    bool TakesPart() const { return Now() && IsEnabled() && Run().isActive; }
    bool IsTimeUp() const { return TakesPart() && Run().IsTimeUp(*Now()); }
    bool IsRunning() const { return TakesPart() && !IsTimeUp(); }
    Ticks TimeLeft() const { return IsRunning() ? Run().period.end - *Now() : Ticks(); }
    // The current period in the player's time zone, or the next one.
    std::optional<Period> ComingPeriod() const;
    // The name of this run in analytics, such as "win_streak_20260106".
    std::string RunId(std::string_view name) const;

    // Ends a run whose time is up, and begins the next one if it is due. Does nothing
    // - while the server's time is unknown or the configuration disables the event;
    // - after the start of the game, until the player wins a level or comes to the main screen, because rewards of the
    //   last session may be unclaimed;
    // - during a level, because its rewards belong to the run in which the level was started;
    // - in the event's own mini-game, so that the player can still use up the tokens there.
    void UpdateRun(Occasion occasion = Occasion::Other);

    Task<> InitializeAsync() override;
    void OnMainScreenEntered() final;
    bool IsAvailable() const override { return TakesPart(); }

protected:
    virtual EventRun Run() const = 0;
    // The period that contains `now`, or the next one, in a time zone with this offset from UTC. Empty if the
    // configuration is invalid.
    virtual std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const = 0;
    virtual bool MayBegin(Occasion occasion) const = 0;
    virtual bool ContinuesAfterTimeUp() const { return false; }
    // For events of several kinds, whose periods may overlap: whether the last run was of the kind that runs in `period`.
    virtual bool WasLastRunOfSameKind(const Period&) const { return true; }

    // These functions change the event's data in the save. The caller saves.
    virtual void Begin(const Period& period) = 0;
    virtual void End() = 0;

    // OnHome is called when the player comes to the main screen. `UpdateRun` is called after OnLevelWon and after
    // OnHome.
    virtual void OnLevelWon() {}
    virtual void OnHome() {}
    virtual void OnLevelEntered() {}

    // The current period, unless the player has already had a run in it.
    std::optional<Period> PeriodToBegin() const;
    // Begins a run if the player is in none. For events that players join by winning a level. Call this before the win
    // is saved, so that both are saved together.
    void JoinWithWin();
    // Ends the run, even if its time is not up.
    void Leave();

private:
    bool TryBegin(Occasion occasion);
    void UpdateFeatureState();
    void NotifyChanged();

    const Services::Time::IServerTimeProvider& m_serverTime = Get<Services::Time::IServerTimeProvider>();
    bool m_isBetweenLevels = false;  // on the main screen, or after a won level
    std::vector<Engine::Subscription> m_subscriptions;
};

template <class T, class... Contracts>
void RegisterEvent(Engine::Container& container) {
    Engine::Register<T, Services::LiveOps::ILiveOps, MainScreen::IMainScreenEntryListener, Contracts...>(container);
}

}
