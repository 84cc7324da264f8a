#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "Game/Core/Animations/AnimationWorld.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Diagnostics/ICrashReporter.h"
#include "Game/Core/Gameplay/IGameplayBoard.h"
#include "Game/Core/Hints/ActionsTreeController.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"
#include "Game/Core/Worlds/TutorialWorld.h"

namespace Game::Core::inline Gameplay {

// Runs one level: creates its worlds and systems and updates them each frame. If a system throws, the exception is
// reported and the other systems continue.
class CoreGameplayController {
public:
    // `board` may be null. The level is then played by adding events to the logic world.
    CoreGameplayController(const LogicDataContext& logicContext, IGameplayBoard* board = nullptr,
                           ICrashReporter* crashReporter = nullptr);
    ~CoreGameplayController();

    // A restored level that has no moves left is lost at once.
    void Initialize();

    void Update();

    void SaveLevelState(SaveOption saveOption) const;
    void SaveOnApplicationPause() const { SaveLevelState(SaveOption::Immediately); }
    // Call when the player gives up, and save the level afterwards. It can then no longer be continued.
    void MarkLevelFailed() { m_logicWorld.gameState.isLevelFailed = true; }

    int32_t CurrentStepsCount() const { return m_logicWorld.gameState.currentSteps; }
    int32_t GetStepsLimit() const;
    bool HasPlayingAnimations() const;
    void UpdateOnlyRestoreStockFlag();

    LogicWorld& World() { return m_logicWorld; }
    const ActionsTreeController& ActionsTree() const { return m_actionsTreeController; }

private:
    // A list of systems, and the names under which their failures are reported.
    struct Group {
        SystemList systems;
        std::string_view kind;
        std::string_view prefix;
    };

    void SaveLevelOnFinishEvent() const;
    void Run(const Group& group, void (CoreSystem::*operation)());
    void RunAll(void (CoreSystem::*operation)());
    void TrySynchronizeEventsWithSimulation();
    void SynchronizeEventsWithSimulation();
    void CleanSwapEventQueues();
    bool AreQueuesEmpty() const;
    void EnsureRestoredLoseResolved();
    std::optional<LoseReason> FindRestoredLoseReason() const;

    void ReportSystemException(const Group& group, size_t index, const std::exception& exception);
    void ReportException(const std::exception& exception, const std::string& text);
    void SetCrashKey(std::string_view key, std::string_view value) const;
    void ReportTickIterationLimit();

    const LogicDataContext& m_logicContext;
    IGameplayBoard* m_board;
    ICrashReporter* m_crashReporter;

    LogicWorld m_logicWorld;
    AnimationWorld m_animationWorld;
    std::optional<TutorialWorld> m_tutorialWorld;
    ActionsTreeController m_actionsTreeController;

    Group m_logicSystems{.kind = "logic", .prefix = "[LogicSystem]"};
    Group m_viewSystems{.kind = "view", .prefix = "[ViewSystem]"};
    Group m_observableSystems{.kind = "observable", .prefix = "[ObservableSystem]"};
    int m_throwCounter = 0;
    bool m_hasChangedSinceSave = false;
};

}
