#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Content/Levels/DynamicDifficultyService.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Economy/PaidRestoreStockService.h"

namespace Game::Session {

// If a listener throws, the error is logged and the others are still notified.
class ILevelLifecycleListener {
public:
    virtual ~ILevelLifecycleListener() = default;
    virtual void OnLevelStarted() {}
    virtual void OnLevelRestarted() {}
    virtual void OnLevelExit() {}
    virtual void OnLevelCompleted([[maybe_unused]] bool noRestarts) {}
    virtual void OnLevelFailed() {}
};

// Adds a reward of a won level to the pending rewards. `Collect` must do this without waiting, because the win and its
// rewards are saved together right after the call.
class IRewardsCollectHandler {
public:
    virtual ~IRewardsCollectHandler() = default;
    virtual void Collect() = 0;
};

class LevelLifecycleService : Engine::ServiceUser {
public:
    explicit LevelLifecycleService(Engine::Container& services);

    // Call this for the first attempt at a level and for each restart, but not when a saved level is resumed.
    void OnLevelLoadStarted();
    // Call this for the same attempts, except for restarts of a level with `LevelMeta::isRandom`.
    void OnNewLevelBegin();
    void OnRestartedLevelBegin() { m_difficulty.UpdateProgress(Services::Levels::LevelResultType::Restart); }

    void OnNextLevelTransition();
    void OnTryAgainTransition(Services::Levels::TriggerSource source);
    void OnContinueRequested() { m_difficulty.UpdateProgress(Services::Levels::LevelResultType::ExtraSteps); }
    // Adds the extra moves to the save of a lost level. The level and the player's coins are saved in one step, so that
    // an interruption never takes the coins without giving the moves.
    void OnExtraMovesAdded(int32_t count);
    void ResetPaidRestore() { m_restores.Reset(); }

    // Increases the player's level. This is saved in one step with all rewards of the won level.
    void OnLevelWon();
    // Call this only after GameplayControllerStateEvent has been sent, because its subscribers read the save.
    void ClearLevelSaveAfterWin() { m_restore.Reset(true); }

    bool IsLevelWithoutRestarts() const { return m_progress.GetLevelAttempts() < 2; }

    void NotifyLevelStarted();
    void NotifyLevelRestarted();
    void NotifyLevelExit();
    void NotifyLevelCompleted(bool noRestarts);
    void NotifyLevelFailed();

private:
    template <class Moment>
    void Notify(Moment moment);
    Engine::Task<> SaveWin();

    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Services::Analytics::LevelAnalytics& m_analytics = Get();
    Services::Saves::UserDataService& m_userData = Get();
    Services::Levels::DynamicDifficultyService& m_difficulty = Get();
    Services::Economy::PaidRestoreStockService& m_restores = Get();
    Services::Levels::Progress::LevelSaveProgressService& m_progress = Get();
    Services::Levels::Progress::LevelRestoreService& m_restore = Get();
    Engine::TaskScope m_saving;
};

}
