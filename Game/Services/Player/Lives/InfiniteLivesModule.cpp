/*
 * Runs the period of infinite lives and turns awards into it. The end of the period is stored in
 * the save, and a timer counts down to the same moment to fire the signals. Awards either extend
 * the period at once or wait in a saved list until FlushPending merges them into one extension.
 * Initialize or SyncState must run to start the timer for a period that was loaded from the save.
 */
#include "Game/Services/Player/Lives/InfiniteLivesModule.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"

#include <numeric>

namespace Game::Services::Lives {

InfiniteLivesModule::InfiniteLivesModule(Saves::UserDataService& userData, const LivesClock& clock,
                                         Time::TimerHandler& timers)
    : m_userData(userData), m_clock(clock),
      m_timer(timers, clock, {[this] { OnTimerChanged.Fire(); }, [this] { Finish(); }}) {}

bool InfiniteLivesModule::HasInfinityLives() const { return FinishTime() >= 1 && m_clock.Now() < FinishTime(); }

void InfiniteLivesModule::AddInfiniteLivesFor(int32_t durationInSeconds) {
    // Counts from the later of now and the old end. At 1000, adding 600 to an end of 1300 gives
    // 1900, while an end of 0 or one already past gives 1600.
    FinishTime() = std::max(m_clock.Now(), FinishTime()) + durationInSeconds;
    m_timer.StartUntil(FinishTime());
    m_userData.SavePlayerData();
    OnInfiniteLivesApplied.Fire();
}

void InfiniteLivesModule::Initialize() {
    if (HasInfinityLives()) {
        m_timer.StartUntil(FinishTime());
    } else {
        // A period that ended while the game was closed is cleared quietly:
        // OnInfiniteLivesFinished does not fire, and nothing is saved here.
        FinishTime() = 0;
    }
}

void InfiniteLivesModule::SyncState() {
    // Finish sets the end to 0, so a period that is already over is not announced a second time.
    if (FinishTime() <= 0) return;
    m_timer.Stop();
    if (HasInfinityLives()) {
        m_timer.StartUntil(FinishTime());
    } else {
        Finish();
    }
}

void InfiniteLivesModule::Finish() {
    // Cleared before the signal fires, so listeners that call HasInfinityLives already get false.
    FinishTime() = 0;
    m_userData.SavePlayerData();
    OnInfiniteLivesFinished.Fire();
}

void InfiniteLivesModule::Subtract(int64_t seconds) {
    FinishTime() -= seconds;
    // The timer keeps its own end time, so it has to be moved along with the saved one.
    if (m_timer.IsRunning()) m_timer.StartUntil(m_timer.FinishTime() - seconds);
}

void InfiniteLivesAwardService::Schedule(const InfiniteLivesAward& award) {
    if (award.durationSeconds <= 0) return;
    m_userData.Data<Saves::PendingInfiniteLivesAwardsData>().awards.push_back(
        {award.durationSeconds, award.source, award.placement, award.contentId, award.levelId});
    m_userData.SavePlayerData();
}

void InfiniteLivesAwardService::AwardImmediate(const InfiniteLivesAward& award) {
    if (award.durationSeconds <= 0) return;
    m_lives.AddInfiniteLivesFor(award.durationSeconds);
    // Tracked after the extension, so that the time left in the event includes this award.
    Track(award);
}

void InfiniteLivesAwardService::FlushPending() {
    // Empties the list before the period is extended. AddInfiniteLivesFor saves the player data,
    // so the longer period and the empty list are stored together and no award can count twice.
    const auto awards = std::exchange(m_userData.Data<Saves::PendingInfiniteLivesAwardsData>().awards, {});
    if (awards.empty()) return;
    // Awards of 300 and 600 seconds become one extension of 900, so OnInfiniteLivesApplied fires
    // once. Analytics still gets an event for each award, all sent after the full extension.
    m_lives.AddInfiniteLivesFor(std::accumulate(awards.begin(), awards.end(), 0,
                                                [](int32_t sum, const auto& award) { return sum + award.seconds; }));
    for (const auto& award : awards) {
        Track({award.seconds, award.source.value_or(""), award.placement.value_or(""), award.contentId.value_or(""),
               award.levelId.value_or("")});
    }
}

void InfiniteLivesAwardService::Track(const InfiniteLivesAward& award) {
    m_analytics.TrackItemCollected({.source = award.source,
                                    .itemName = "infinite_lives",
                                    .placement = award.placement,
                                    .contentId = award.contentId,
                                    .itemsLeft = static_cast<int32_t>(m_lives.SecondsUntilEnd()),
                                    .itemsCollected = award.durationSeconds,
                                    .levelId = award.levelId});
}

void InfiniteLivesAwardService::BeginListening() {
    m_listening = m_events.AddListener(*this, Velmora::Lifecycle::ListenerPriorityLevel::High);
}

Engine::Task<> InfiniteLivesAwardService::OnPause(bool isPaused) {
    if (isPaused) FlushPending();
    co_return;
}

}
