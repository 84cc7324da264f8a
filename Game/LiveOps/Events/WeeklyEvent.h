#pragma once

#include "Engine/Records/StoredTime.h"
#include "Game/LiveOps/LiveOpsModule.h"
#include "Game/LiveOps/WeeklyPeriod.h"
#include "Game/MainScreen/IMainScreenEntryListener.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::LiveOps::inline Events {

// When an event looks whether it is time to begin. Some begin only with a won level.
enum class Occasion : uint8_t { Other, Win };

// An event that comes back, usually every week. Each time is a run: it begins for a player who may take part, goes on while
// there is something left to do or to claim, and ends. The save holds the state of the run; this class reads it and fires
// `Changed`. Runs begin and end only between levels: after a win and at home.
class WeeklyEvent : public LiveOpsModule, public MainScreen::IMainScreenEntryListener {
public:
    using LiveOpsModule::LiveOpsModule;

    // Fires when a run has begun or ended, or when the server's time has arrived. Reminders are scheduled again then.
    Engine::Signal<> Changed;

    // The server's time, or none until it has arrived.
    std::optional<UtcTime> Now() const { return m_serverTime.SyncedUtcTime(); }
    // The player is in a run. It may go on after its time is up, until everything is claimed.
    bool TakesPart() const { return Now() && IsEnabled() && Run().goesOn; }
    bool IsTimeUp() const { return TakesPart() && Run().IsTimeUp(*Now()); }
    // The player is in a run with time left.
    bool IsRunning() const { return TakesPart() && !IsTimeUp(); }
    // Zero when no run is going on.
    Ticks TimeLeft() const { return IsRunning() ? Run().period.end - *Now() : Ticks(); }
    // The current period in the player's time zone, or the next one. For invitations.
    std::optional<Period> ComingPeriod() const;
    // Name of this run for analytics: "win_streak_20260106".
    std::string RunId(std::string_view name) const;

    // Ends a run whose time is up, and begins the next one if it is due. Does nothing
    // - before the player is home for the first time: rewards of the last session may still have to be claimed;
    // - in a level: its rewards belong to the run in which it was entered;
    // - in the event's own game: the player may use up their tokens there.
    void Follow(Occasion occasion = Occasion::Other);

    Task<> InitializeAsync() override;
    void OnMainScreenEntered() final;
    bool IsAvailable() const override { return TakesPart(); }

protected:
    virtual EventRun Run() const = 0;
    // The period that contains `now`, or the next one, for a player in a time zone with this offset. None if the configuration is
    // invalid.
    virtual std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const = 0;
    // Whether a player who is in no run may begin one.
    virtual bool MayBegin(Occasion occasion) const = 0;
    // Keeps a run going after its time is up: a prize to claim, a race to finish.
    virtual bool IsOwed() const { return false; }

    // Change the event's record in the save; `Begin` also gives the starting tokens. The caller saves.
    virtual void Begin(const Period& period) = 0;
    virtual void End() = 0;

    // Called before `Follow`, after a win and at home.
    virtual void OnLevelWon() {}
    virtual void OnHome() {}
    // Called when a level begins. From then on `Follow` does nothing until the level is won or left.
    virtual void OnLevelEntered() {}

    // The current period, unless the player has already had a run in it.
    std::optional<Period> PeriodToBegin() const;
    // Begins a run if the player is in none. For events that one joins by winning a level, while the win is being saved.
    void JoinWithWin();
    // Ends this run, whether or not its time is up.
    void Leave();

private:
    bool TryBegin(Occasion occasion);
    void Switch();
    void Tell();

    const Services::Time::IServerTimeProvider& m_serverTime = Get<Services::Time::IServerTimeProvider>();
    bool m_isBetweenLevels = false;  // at home, or after a win
    std::vector<Engine::Subscription> m_heard;
};

// Registers an event under the contracts of all events and those given.
template <class T, class... Contracts>
void RegisterEvent(Engine::Container& container) {
    Engine::Register<T, Services::LiveOps::ILiveOps, MainScreen::IMainScreenEntryListener, Contracts...>(container);
}

}
