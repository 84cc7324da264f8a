#pragma once

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Lives/ILivesService.h"
#include "Game/Services/Player/Lives/LivesTimer.h"

namespace Game::Services::Lives {

// Counts the player's lives and restores them one after another, even while the game is closed.
class LimitedLivesModule : public ILimitLifeTimeLeftProvider {
public:
    LimitedLivesModule(const Configuration::LivesConfig& config, Saves::UserDataService& userData, const LivesClock& clock,
                       Time::TimerHandler& timers);

    Engine::Signal<> OnLifeRestored;
    Engine::Signal<> OnLifeSpent;

    int32_t CurrentLives() const { return Data().currentLives; }
    bool AreLivesFull() const { return CurrentLives() >= m_config.maxAmount; }
    float SecondsUntilRestoreNextLife() const override { return static_cast<float>(m_timer.SecondsLeft()); }
    Engine::UtcTime GetUtcTimeAtFullLivesRestored() const;

    void Initialize();
    // Call when the player returns to the game. Adds restored lives and returns whether there were any.
    bool SyncState();

    void FillLives() { Data().currentLives = m_config.maxAmount; }
    bool TrySpendLife();
    void AddLives(int32_t amount);

    // For testers. Call RefreshState after changing the count in the save, so that the timer starts or stops.
    void RefreshState();
    void RestoreNextLifeIn(int64_t seconds) { m_timer.StartUntil(m_clock.Now() + seconds); }

private:
    Saves::LivesData& Data() const { return m_userData.Data<Saves::LivesData>(); }
    bool AreRestoredOverTime() const { return m_config.lifeRestoreSec >= 1; }
    int32_t WithinLimits(int64_t lives) const;
    bool CatchUp();
    void WaitForNextLife();
    void RestoreLife();

    const Configuration::LivesConfig& m_config;
    Saves::UserDataService& m_userData;
    const LivesClock& m_clock;
    LivesTimer m_timer;
};

}
