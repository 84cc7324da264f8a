#include "Game/Session/LevelLifecycleService.h"

#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"

namespace Game::Session {

using Services::Analytics::LevelAnalyticsPlacement;
using Services::Levels::TriggerSource;
using Services::RewardsBuffer::RewardsBufferService;

LevelLifecycleService::LevelLifecycleService(Engine::Container& services)
    : ServiceUser(services), m_saving(services.Get<Engine::Frame>().Errors()) {}

void LevelLifecycleService::OnLevelLoadStarted() {
    m_progress.ResetSessionCounters();
    m_progress.AddLevelAttempt();
}

void LevelLifecycleService::OnNewLevelBegin() {
    m_restores.Reset();
    NotifyLevelStarted();
    m_difficulty.StartRecording();
}

void LevelLifecycleService::OnNextLevelTransition() {
    m_restores.Reset();
    m_analytics.SetCurrentPlacement(LevelAnalyticsPlacement::Win);
}

void LevelLifecycleService::OnTryAgainTransition(TriggerSource source) {
    NotifyLevelRestarted();
    m_analytics.SetCurrentPlacement(source == TriggerSource::PaidRestoreStock ? LevelAnalyticsPlacement::PaidRestoreStock
                                                                              : LevelAnalyticsPlacement::Restart);
}

void LevelLifecycleService::OnExtraMovesAdded(int32_t count) {
    auto& level = m_progress.Data().levelProgress;
    level.currentSteps += count;
    level.loseReason = Core::LoseReason::None;
    level.levelOutcome = Core::Levels::LevelOutcome::InProgress;
    m_saving.Run(Services::Storage::RecordSaver::SaveTogether({&m_userData.Saver(), &m_progress.Saver()}));
}

void LevelLifecycleService::OnLevelWon() {
    NotifyLevelCompleted(IsLevelWithoutRestarts());
    m_difficulty.UpdateProgress(Services::Levels::LevelResultType::Clean);
    m_difficulty.IncrementPointer();
    m_difficulty.CheckProgress();
    auto& progress = m_userData.Data<Services::Saves::UserProgressData>();
    ++progress.totalLevelCompleted;
    ++progress.currentLevel;
    for (IRewardsCollectHandler* handler : Services().All<IRewardsCollectHandler>()) {
        try {
            handler->Collect();
        } catch (const std::exception& error) {
            m_logger.Error(error, "[LevelLifecycleService] Could not collect a reward of the level");
        }
    }
    m_saving.Run(SaveWin());
}

Engine::Task<> LevelLifecycleService::SaveWin() {
    try {
        co_await Services::Storage::RecordSaver::SaveTogether({&m_userData.Saver(), &Get<RewardsBufferService>().Saver()});
    } catch (const std::exception& error) {
        m_logger.Error(error, "[LevelLifecycleService] The win could not be saved");
        m_userData.SavePlayerData();  // tries again a moment later
    }
}

template <class Moment>
void LevelLifecycleService::Notify(Moment moment) {
    for (ILevelLifecycleListener* listener : Services().All<ILevelLifecycleListener>()) {
        try {
            moment(*listener);
        } catch (const std::exception& error) {
            m_logger.Error(error, "[LevelLifecycleService] A lifecycle listener has failed");
        }
    }
}

void LevelLifecycleService::NotifyLevelStarted() {
    Notify([](auto& listener) { listener.OnLevelStarted(); });
}
void LevelLifecycleService::NotifyLevelRestarted() {
    Notify([](auto& listener) { listener.OnLevelRestarted(); });
}
void LevelLifecycleService::NotifyLevelExit() {
    Notify([](auto& listener) { listener.OnLevelExit(); });
}
void LevelLifecycleService::NotifyLevelCompleted(bool noRestarts) {
    Notify([=](auto& listener) { listener.OnLevelCompleted(noRestarts); });
}
void LevelLifecycleService::NotifyLevelFailed() {
    Notify([](auto& listener) { listener.OnLevelFailed(); });
}

}
