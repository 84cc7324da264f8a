#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Content/Levels/DynamicDifficultyService.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Economy/PaidRestoreStockService.h"

namespace Game::Session {

// Whoever follows the levels that are played. One that throws is logged, and disturbs nobody.
class ILevelLifecycleListener {
public:
    virtual ~ILevelLifecycleListener() = default;
    virtual void OnLevelStarted() {}
    virtual void OnLevelRestarted() {}
    virtual void OnLevelExit() {}
    virtual void OnLevelCompleted([[maybe_unused]] bool noRestarts) {}
    virtual void OnLevelFailed() {}
};

// Adds what a won level has brought to the pending rewards, before anything waits: the win is saved right after, and with it
// what it brought.
class IRewardsCollectHandler {
public:
    virtual ~IRewardsCollectHandler() = default;
    virtual void Collect() = 0;
};

// Keeps the books of the levels: attempts, difficulty, what restores cost, how far the player is; and tells who follows them.
class LevelLifecycleService : Engine::ServiceUser {
public:
    explicit LevelLifecycleService(Engine::Container& services);

    // A level is dealt, at the first attempt or again.
    void OnLevelLoadStarted();
    void OnNewLevelBegin();
    void OnRestartedLevelBegin() { m_difficulty.UpdateProgress(Services::Levels::LevelResultType::Restart); }

    void OnNextLevelTransition();
    void OnTryAgainTransition(Services::Levels::TriggerSource source);
    void OnContinueRequested() { m_difficulty.UpdateProgress(Services::Levels::LevelResultType::ExtraSteps); }
    // A lost level gets moves, for which the player has just paid. They are saved in one step with what he paid, before the
    // rules have even heard of them.
    void OnExtraMovesAdded(int32_t count);
    void ResetPaidRestore() { m_restores.Reset(); }

    // The player is one level further, and everything that the level has brought is saved with that, at once and in one step.
    void OnLevelWon();
    // After everybody has heard of the win, for they look at how the level stands.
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
