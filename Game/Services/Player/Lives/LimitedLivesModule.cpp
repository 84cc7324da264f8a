#include "Game/Services/Player/Lives/LimitedLivesModule.h"

namespace Game::Services::Lives {

// In seconds. `startRestoreTime` can be in the future if the device's clock was set back after the time was saved. A
// time that is further ahead than this limit is replaced with the current time. With the server time, the limit is 0.
static constexpr int64_t LongestClockChange = 24 * 60 * 60;

LimitedLivesModule::LimitedLivesModule(const Configuration::LivesConfig& config, Saves::UserDataService& userData,
                                       const LivesClock& clock, Time::TimerHandler& timers)
    : m_config(config), m_userData(userData), m_clock(clock),
      m_timer(timers, clock, {[this] { OnTimerChanged.Fire(); }, [this] { RestoreLife(); }}) {}

int32_t LimitedLivesModule::WithinLimits(int64_t lives) const {
    // Without a maximum, lives are switched off. The player keeps them for the next configuration.
    if (m_config.maxAmount < 1) return CurrentLives();
    return static_cast<int32_t>(std::clamp<int64_t>(lives, 0, m_config.maxAmount));
}

void LimitedLivesModule::Initialize() { CatchUp(); }

bool LimitedLivesModule::SyncState() {
    if (Data().startRestoreTime == 0) Data().startRestoreTime = m_clock.Now();
    return CatchUp();
}

// Adds one life for each full restore interval that has passed.
bool LimitedLivesModule::CatchUp() {
    auto& data = Data();
    const int64_t now = m_clock.Now();
    const int64_t latest = m_clock.IsServerTime() ? now : now + LongestClockChange;
    if (data.startRestoreTime > latest) data.startRestoreTime = now;
    const int64_t elapsed = now - data.startRestoreTime;
    int64_t restored = 0;
    if (AreRestoredOverTime() && elapsed >= m_config.lifeRestoreSec) {
        if (data.startRestoreTime != 0) restored = elapsed / m_config.lifeRestoreSec;
        data.startRestoreTime = now - elapsed % m_config.lifeRestoreSec;
    }
    data.currentLives = WithinLimits(data.currentLives + restored);
    m_timer.Stop();
    if (AreLivesFull()) {
        data.startRestoreTime = 0;
    } else {
        WaitForNextLife();
    }
    return restored >= 1;
}

void LimitedLivesModule::WaitForNextLife() {
    if (!AreRestoredOverTime()) return;
    m_timer.StartUntil(std::max(Data().startRestoreTime + m_config.lifeRestoreSec, m_clock.Now()));
}

void LimitedLivesModule::RefreshState() {
    if (AreLivesFull()) {
        m_timer.Stop();
        Data().startRestoreTime = 0;
    } else if (!m_timer.IsRunning()) {
        Data().startRestoreTime = m_clock.Now();
        WaitForNextLife();
    }
}

bool LimitedLivesModule::TrySpendLife() {
    if (CurrentLives() <= 0) return false;
    Data().currentLives = WithinLimits(CurrentLives() - 1);
    RefreshState();
    m_userData.SavePlayerData();
    OnLifeSpent.Fire();
    return true;
}

void LimitedLivesModule::AddLives(int32_t amount) {
    Data().currentLives = WithinLimits(int64_t{CurrentLives()} + amount);
    RefreshState();
    m_userData.SavePlayerData();
    OnLifeRestored.Fire();
}

// The next restore interval starts when the current one should have ended, even if the timer has fired late.
void LimitedLivesModule::RestoreLife() {
    Data().currentLives = WithinLimits(int64_t{CurrentLives()} + m_config.restoreAmountByTime);
    Data().startRestoreTime = std::min(m_timer.FinishTime(), m_clock.Now());
    CatchUp();
    m_userData.SavePlayerData();
    OnLifeRestored.Fire();
}

Engine::UtcTime LimitedLivesModule::GetUtcTimeAtFullLivesRestored() const {
    int64_t seconds = int64_t{m_config.lifeRestoreSec} * (m_config.maxAmount - CurrentLives());
    if (const int64_t left = m_timer.SecondsLeft(); left > 0) seconds += left - m_config.lifeRestoreSec;
    return Time::FromUnixSeconds(m_clock.Now() + seconds);
}

}
