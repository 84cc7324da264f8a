#pragma once

#include "Game/LiveOps/LiveOpsModule.h"
#include "Game/LiveOps/WeeklyPeriod.h"
#include "Game/MainScreen/IMainScreenEntryListener.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::LiveOps::inline Events {

// When an event looks whether it is time to begin. Some begin only with a won level.
enum class Occasion : uint8_t { Other, Win };

// An event that comes back, mostly every week. It begins for a player who may take part, goes on while there is something in
// it for them, and ends. The record of the event in the save tells what is true; this class only reads it and says when it
// changes. It looks by itself when the time becomes known, after each won level and when the player comes home.
class WeeklyEvent : public LiveOpsModule, public MainScreen::IMainScreenEntryListener {
public:
    using LiveOpsModule::LiveOpsModule;

    // A run has begun or ended, or the time has become known. Reminders are planned anew then.
    Engine::Signal<> Changed;

    // None until the server has been heard.
    std::optional<UtcTime> Now() const { return m_serverTime.SyncedUtcTime(); }
    // The player has begun, and it is not over for them: something may be left to claim when its time is up.
    bool TakesPart() const { return Now() && IsEnabled() && Run().goesOn; }
    bool IsTimeUp() const { return TakesPart() && Run().IsTimeUp(*Now()); }
    // The player takes part and there is time left.
    bool IsRunning() const { return TakesPart() && !IsTimeUp(); }
    // Zero if it does not run.
    Ticks TimeLeft() const { return IsRunning() ? Run().period.end - *Now() : Ticks(); }
    // The period that runs where the player is, or the next one: for invitations.
    std::optional<Period> ComingPeriod() const;
    // This run, for analytics: "win_streak_20260106".
    std::string RunId(std::string_view name) const;

    // Ends a run that is over, and begins the next one if it is time. Does nothing before the player has arrived: what was won
    // in the last run of the game is still on its way into the save. Nor in a level, which counts for the run in which it was
    // entered, or in the game of the event, where the player may use up what they have.
    void Follow(Occasion occasion = Occasion::Other);

    Task<> InitializeAsync() override;
    void OnMainScreenEntered() final;
    bool IsAvailable() const override { return TakesPart(); }

protected:
    virtual EventRun Run() const = 0;
    // The period in which `now` lies or the next one, for somebody whose clocks are so far ahead. None if it can't be read.
    virtual std::optional<Period> FindPeriod(UtcTime now, double utcOffsetHours) const = 0;
    // Whether somebody who takes no part may begin now, if it is time.
    virtual bool MayBegin(Occasion occasion) const = 0;
    // Keeps a run whose time is up: a prize to claim, a race to finish.
    virtual bool IsOwed() const { return false; }

    // These change the record of the event and give what comes with the beginning. They are saved together.
    virtual void Begin(const Period& period) = 0;
    virtual void End() = 0;

    // Before it looks.
    virtual void OnLevelWon() {}
    virtual void OnHome() {}
    // The last moment before it rests for a level.
    virtual void OnLevelEntered() {}

    // The period that runs now, unless the player has had it: nobody gets a week twice.
    std::optional<Period> PeriodToBegin() const;
    // The player is done with this run, whether or not its time is up.
    void Leave();

private:
    bool TryBegin(Occasion occasion);
    void Switch();
    void Tell();

    const Services::Time::IServerTimeProvider& m_serverTime = Get<Services::Time::IServerTimeProvider>();
    bool m_hasArrived = false;  // at home, or at the end of a level
    std::vector<Engine::Subscription> m_heard;
};

// Registers an event under everything that the game asks for, and under contracts of its own.
template <class T, class... Contracts>
void RegisterEvent(Engine::Container& container) {
    Engine::Register<T, Services::LiveOps::ILiveOps, MainScreen::IMainScreenEntryListener, Contracts...>(container);
}

}
