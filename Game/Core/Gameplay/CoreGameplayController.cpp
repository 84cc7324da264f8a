/*
 * Drives a level: it creates the systems, runs them in passes and saves the progress. Update
 * repeats passes until the queues hold no events, then gives each running system one ProcessFrame.
 * In a pass, the systems read the current events, the actions tree follows the same events, and
 * the swap then makes the newly added ones readable. Initialize must come before the first Update,
 * because it fills the system groups and prepares the tree that supplies the possible moves.
 * Exceptions from a tick are reported and do not end it.
 */
#include "Game/Core/Gameplay/CoreGameplayController.h"

#include <cxxabi.h>

#include <typeinfo>
#include <utility>

#include "Game/Core/Animations/AnimatorSystem.h"
#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Core/Levels/LevelStateHandler.h"
#include "Game/Core/Systems/SystemCreator.h"

namespace Game::Core::inline Gameplay {

static constexpr int MaxTickIterations = 16;
static constexpr int UndoSnapshotPreAlloc = 2;
static constexpr int ChainsCapacity = 300;
static constexpr int JobsCapacity = 600;
static constexpr int DependenciesCapacity = 600;

CoreGameplayController::CoreGameplayController(const LogicDataContext& logicContext, IGameplayBoard* board,
                                               ICrashReporter* crashReporter)
    : m_logicContext(logicContext), m_board(board), m_crashReporter(crashReporter),
      m_logicWorld(logicContext, /* isSimulation */ false, UndoSnapshotPreAlloc),
      m_animationWorld(ChainsCapacity, JobsCapacity, DependenciesCapacity, *logicContext.log),
      m_actionsTreeController(logicContext, m_logicWorld) {
    if (logicContext.levelData->meta.tutorialType != Levels::TutorialType::None) {
        m_tutorialWorld.emplace();
    }
}

// The systems get their Destroy call while the worlds still exist, since members are destroyed
// after this body. The state is reset first, so a system that reads it in Destroy no longer finds
// a running level.
CoreGameplayController::~CoreGameplayController() {
    m_logicWorld.gameState.currentState = GameplayState::None;
    for (const Group* group : {&m_logicSystems, &m_viewSystems, &m_observableSystems}) {
        for (const auto& system : group->systems) {
            system->Destroy();
        }
    }
}

void CoreGameplayController::Initialize() {
    m_logicSystems.systems = SystemCreator::CreateLogicSystems(m_logicWorld, m_logicContext);
    if (m_board) {
        const GameplayWorlds worlds{m_logicWorld, m_animationWorld, m_tutorialWorld ? &*m_tutorialWorld : nullptr};
        m_board->CreateViewSystems(m_viewSystems.systems, worlds);
        m_board->CreateObservableSystems(m_observableSystems.systems, worlds);
    }
    // Being last in its group, the animator runs after the board's view systems in each pass.
    m_viewSystems.systems.push_back(std::make_unique<AnimatorSystem>(m_animationWorld));

    for (const Group* group : {&m_logicSystems, &m_viewSystems, &m_observableSystems}) {
        for (const auto& system : group->systems) {
            system->Initialize();
        }
    }
    // The order matters from here on: both calls below read PossibleMoves() of the tree, and all
    // systems have been initialized by now.
    m_actionsTreeController.Initialize();
    UpdateOnlyRestoreStockFlag();
    EnsureRestoredLoseResolved();
}

// ---- The tick

void CoreGameplayController::Update() {
    int pass = 0;
    do {
        // Sixteen passes may run; an attempt at a seventeenth is reported instead. This return
        // skips ProcessFrame and the save, but m_hasChangedSinceSave stays set, so a later Update
        // can still save.
        if (pass++ == MaxTickIterations) {
            ReportTickIterationLimit();
            return;
        }
        SaveLevelOnFinishEvent();
        RunAll(&CoreSystem::ProcessQueue);
        // This must stay between ProcessQueue and the swap: the tree then sees the events that the
        // systems have just read, and the swap would replace them.
        TrySynchronizeEventsWithSimulation();
        CleanSwapEventQueues();
    } while (!AreQueuesEmpty());

    RunAll(&CoreSystem::ProcessFrame);
    // Events added in ProcessFrame become readable here, for the first pass of the next Update.
    CleanSwapEventQueues();
    // The level is saved after each move. Otherwise, a crash would bring back old cards together with the new streak
    // and boosters, which are saved as soon as they change.
    if (std::exchange(m_hasChangedSinceSave, false)) {
        SaveLevelState(SaveOption::Debounce);
    }
}

// After a win, the logic systems stop. The other systems still run, so that the board can finish its animations.
void CoreGameplayController::RunAll(void (CoreSystem::*operation)()) {
    // WinRequested does not stop the logic systems, because the change to Win is still to be made
    // in ProcessQueue.
    if (m_logicWorld.gameState.currentState != GameplayState::Win) {
        Run(m_logicSystems, operation);
    }
    Run(m_viewSystems, operation);
    Run(m_observableSystems, operation);
}

void CoreGameplayController::Run(const Group& group, void (CoreSystem::*operation)()) {
    for (size_t i = 0; i < group.systems.size(); ++i) {
        // The try block is inside the loop, so after one system fails the rest of the group still
        // runs. The failed system is called again next time.
        try {
            (group.systems[i].get()->*operation)();
        } catch (const std::exception& exception) {
            ReportSystemException(group, i, exception);
        }
    }
}

// All queues are swapped together, so events added in the same pass are also readable in the same
// pass, whichever queue they use.
void CoreGameplayController::CleanSwapEventQueues() {
    m_logicWorld.CleanSwapEventQueues();
    if (m_board) {
        m_board->CleanSwapEventQueues();
    }
    if (m_tutorialWorld) {
        m_tutorialWorld->tutorialStepSwapEventQueue.CleanSwap();
    }
}

// Call this after a swap, since it looks at the readable events. A queue that is swapped above but
// not checked here could lose events: the loop would end, and the swap after ProcessFrame would
// drop them before any ProcessQueue had read them.
bool CoreGameplayController::AreQueuesEmpty() const {
    return m_logicWorld.IsEventQueueSwapEmpty() && (!m_board || m_board->IsEventQueueEmpty()) &&
           (!m_tutorialWorld || m_tutorialWorld->tutorialStepSwapEventQueue.IsEmpty());
}

// ---- The simulated copy of the level

void CoreGameplayController::TrySynchronizeEventsWithSimulation() {
    // An exception that escaped from here would leave Update before the swap, and the next Update
    // would process the same events again.
    try {
        SynchronizeEventsWithSimulation();
    } catch (const std::exception& exception) {
        SetCrashKey("last_failed_system_kind", "actions_tree");
        ReportException(exception, "[GameplayTickException] [ActionsTree] counter={0} type={1}");
    }
}

void CoreGameplayController::SynchronizeEventsWithSimulation() {
    // The tree is updated first because UpdateOnlyRestoreStockFlag below uses its possible moves.
    m_actionsTreeController.UpdateMainGameEvents();
    // A hammer collects a key only after its animation. Its move has been saved by then, so the level is saved again.
    for (const auto& [event, payload] : m_logicWorld.lockerSwapEventQueue) {
        m_hasChangedSinceSave |= event == LockerEvent::OnHammerKeyCollected;
    }
    for (const auto& [event, payload] : m_logicWorld.cardSwapEventQueue) {
        switch (event) {
            case CardEvent::OnCardPlaced:
            case CardEvent::OnStock:
            case CardEvent::OnStockRestored:
            case CardEvent::OnUseUndo:
            case CardEvent::OnUseHint:
            case CardEvent::OnJokerActivated:
            case CardEvent::OnCheckNoMovesLeft:
            case CardEvent::OnInGameStreakChanged:
                m_hasChangedSinceSave = true;
                UpdateOnlyRestoreStockFlag();
                // One such event is enough: the flag is set and the tree already reflects the
                // whole pass. Pure requests, such as OnUseUndoRequest, fall through to the default
                // because their result arrives as a separate event.
                return;
            default:
                break;
        }
    }
}

void CoreGameplayController::UpdateOnlyRestoreStockFlag() {
    if (!m_board) {
        return;
    }
    const auto& moves = m_actionsTreeController.PossibleMoves();
    const auto isRestoreStock = [](const MoveData& move) { return move.moveType == MoveType::RestoreStock; };
    // all_of is true for an empty list, so the first test keeps a blocked level from counting as
    // one where the stock can be restored. RestoreStock alone gives true; RestoreStock with a
    // StockCard move gives false.
    m_board->SetOnlyRestoreStockAvailable(!moves.empty() && std::ranges::all_of(moves, isRestoreStock));
}

// ---- Saving

void CoreGameplayController::SaveLevelOnFinishEvent() const {
    // This runs at the start of a pass, so a Lose event added in Initialize is found in the second
    // pass of the first Update, after one swap.
    for (const auto& [event, payload] : m_logicWorld.gameplayStateSwapEventQueue) {
        if (event == GameplayState::Win || event == GameplayState::Lose) {
            SaveLevelState(SaveOption::Debounce);
        }
    }
}

void CoreGameplayController::SaveLevelState(SaveOption saveOption) const {
    if (!m_logicContext.levelSaveProgressService) {
        return;
    }
    // Without a board, the session values keep their defaults.
    Levels::LevelStateHandler::SessionState session;
    if (m_board) {
        session = {.playedTime = m_board->PlayedTime(),
                   .visualFeedbackShows = m_board->VisualFeedbackShows(),
                   .paidRestoreCount = m_board->PaidRestoreCount()};
    }
    m_logicContext.levelSaveProgressService->SaveCurrentLevelState(
        Levels::LevelStateHandler::CreateLevelSaveDtoFromState(*m_logicContext.levelData, m_logicContext.starterBooster,
                                                               m_logicWorld, session),
        saveOption);
}

// ---- Losing a restored level that has no moves left

void CoreGameplayController::EnsureRestoredLoseResolved() {
    const auto loseReason = FindRestoredLoseReason();
    if (!loseReason) {
        return;
    }
    // The state is set directly as well as announced, so it is already Lose when the first pass
    // begins.
    m_logicWorld.gameState.loseReason = *loseReason;
    m_logicWorld.gameState.currentState = GameplayState::Lose;
    m_logicWorld.gameplayStateSwapEventQueue.Add(GameplayState::Lose,
                                                 {.loseReason = *loseReason, .lastMoveWasToHome = true});
}

std::optional<LoseReason> CoreGameplayController::FindRestoredLoseReason() const {
    const GameStateEntity& gameState = m_logicWorld.gameState;
    // A level that is not in the state Game, or already has a lose reason, is left alone.
    if (m_logicContext.levelData->meta.tutorialType == Levels::TutorialType::General ||
        gameState.currentState != GameplayState::Game || gameState.loseReason != LoseReason::None) {
        return std::nullopt;
    }
    // Only exactly 0 means that the moves are used up, as a negative value means no limit. This
    // test comes first, so a level with neither steps nor possible moves gets StepsOver.
    if (gameState.currentSteps == 0) {
        return LoseReason::StepsOver;
    }
    return m_actionsTreeController.PossibleMoves().empty() ? std::optional(LoseReason::MovesBlocked) : std::nullopt;
}

// ---- Queries

int32_t CoreGameplayController::GetStepsLimit() const {
    const Levels::LevelGameplayConfig& gameplay = m_logicContext.levelData->gameplay;
    return Levels::LevelDataHandler::GetStepsLimit(gameplay.isStableMoves, gameplay.movesLimit, gameplay.penalty);
}

bool CoreGameplayController::HasPlayingAnimations() const {
    return m_animationWorld.HasPlayingAnimations() || (m_board && m_board->HasPlayingFeedback());
}

// ---- Error reports

template <typename T>
static std::string TypeNameOf(const T& object) {
    // For a polymorphic object, typeid gives the dynamic type, so a system passed as CoreSystem is
    // reported under its concrete class.
    const char* name = typeid(object).name();
    // The demangled name is allocated with malloc and therefore needs std::free. On failure the
    // pointer is null and the raw name is used.
    const std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(name, nullptr, nullptr, nullptr), std::free);
    return readable ? readable.get() : name;
}

void CoreGameplayController::ReportSystemException(const Group& group, size_t index, const std::exception& exception) {
    const std::string system = TypeNameOf(*group.systems[index]);
    // The keys are set before the report because they are attached to later reports only.
    SetCrashKey("last_failed_system_kind", group.kind);
    SetCrashKey("last_failed_system", system);
    SetCrashKey("last_failed_system_index", std::to_string(index));
    // The suffix is appended after Format, so its {0} and {1} survive for ReportException. Inside
    // the first text they would become the prefix and the index.
    ReportException(exception, Format("[GameplayTickException] {0} idx={1} name={2}",
                                      {std::string(group.prefix), std::to_string(index), system}) +
                                   " counter={0} type={1}");
}

// In `text`, {0} stands for the number of earlier failures and {1} for the exception's type.
void CoreGameplayController::ReportException(const std::exception& exception, const std::string& text) {
    const std::string message = Format(text, {std::to_string(m_throwCounter), TypeNameOf(exception)});
    m_logicContext.log->Error(message + ": " + exception.what());
    if (m_crashReporter) {
        m_crashReporter->LogException(exception, message);
    }
    // Raised after the message is built, so the first failure shows counter=0. It counts with or
    // without a crash reporter.
    ++m_throwCounter;
}

void CoreGameplayController::SetCrashKey(std::string_view key, std::string_view value) const {
    if (m_crashReporter) {
        m_crashReporter->SetCustomKey(key, value);
    }
}

void CoreGameplayController::ReportTickIterationLimit() {
    const std::string message = Format("[GameplayTick] Iteration limit {0} reached", {std::to_string(MaxTickIterations)});
    m_logicContext.log->Error(message + ".");
    SetCrashKey("last_failed_system_kind", "tick_iteration_limit");
    if (m_crashReporter) {
        // Nothing is thrown here; the exception object exists because the reporter's interface
        // requires one. The failure counter stays unchanged.
        m_crashReporter->LogException(std::runtime_error("Gameplay tick iteration limit reached"), message);
    }
}

}
