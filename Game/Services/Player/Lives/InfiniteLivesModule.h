/*
 * Splits infinite lives into a module that owns the running period and a service that holds awards
 * until they may start. The service changes the period only through the module, so the saved end
 * and the timer move together. InventoryService::SetInfinite writes the same saved end without
 * touching this timer; HasInfinityLives sees that at once, and SyncState brings the timer in line.
 */
#pragma once

#include "Game/Services/Connections/Analytics/Senders/IItemsAnalyticsService.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Lives/IInfiniteLives.h"
#include "Game/Services/Player/Lives/LivesTimer.h"

namespace Game::Services::Lives {

class InfiniteLivesModule : public IInfiniteLivesModule, public IInfiniteLivesTimeLeftProvider {
public:
    InfiniteLivesModule(Saves::UserDataService& userData, const LivesClock& clock, Time::TimerHandler& timers);

    Engine::Signal<> OnInfiniteLivesApplied;
    Engine::Signal<> OnInfiniteLivesFinished;

    bool HasInfinityLives() const override;
    void AddInfiniteLivesFor(int32_t durationInSeconds) override;
    // Taken from the timer, not from the saved end, so it depends on the timer having been
    // started. A float holds whole seconds exactly up to 16777216, about 194 days.
    float SecondsUntilEnd() const override { return static_cast<float>(m_timer.SecondsLeft()); }

    void Initialize();
    // Call when the player returns to the game.
    void SyncState();

    // For testers.
    void Subtract(int64_t seconds);
    void End() { m_timer.Finish(); }

private:
    // Gives writable access to the field in the save, even from const methods. A value of 0 or
    // less means no period. Writing does not save, so the caller has to call SavePlayerData where
    // the change must last.
    int64_t& FinishTime() const { return m_userData.Data<Saves::LivesData>().infiniteLivesFinishTime; }
    void Finish();

    Saves::UserDataService& m_userData;
    const LivesClock& m_clock;
    // Its callbacks capture the module's `this`, so the module must stay at its address while the
    // timer can fire.
    LivesTimer m_timer;
};

// Scheduled infinite lives are saved at once. Their period starts when they have flown to their counter, when the game
// is paused, or at the next start of the game.
class InfiniteLivesAwardService : public IInfiniteLivesAwardService, public Velmora::Lifecycle::IApplicationEventsListener {
public:
    InfiniteLivesAwardService(Saves::UserDataService& userData, InfiniteLivesModule& lives,
                              Analytics::IItemsAnalyticsService& analytics,
                              Velmora::Lifecycle::ApplicationEventsInvoker& events)
        : m_userData(userData), m_lives(lives), m_analytics(analytics), m_events(events) {}

    void Schedule(const InfiniteLivesAward& award) override;
    void AwardImmediate(const InfiniteLivesAward& award) override;
    void FlushPending() override;

    // Until this is called, pausing the game does not flush the scheduled awards.
    void BeginListening();
    Engine::Task<> OnPause(bool isPaused) override;

private:
    void Track(const InfiniteLivesAward& award);

    Saves::UserDataService& m_userData;
    // The concrete module, because tracking needs SecondsUntilEnd and awarding needs
    // AddInfiniteLivesFor, which belong to two separate interfaces.
    InfiniteLivesModule& m_lives;
    Analytics::IItemsAnalyticsService& m_analytics;
    Velmora::Lifecycle::ApplicationEventsInvoker& m_events;
    Engine::Subscription m_listening;
};

}
