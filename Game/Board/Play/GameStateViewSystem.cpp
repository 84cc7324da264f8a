#include "Game/Board/Play/GameStateViewSystem.h"

#include <algorithm>

#include "Engine/Application/Application.h"
#include "Game/Board/Table/BoardFitting.h"
#include "Game/Core/Levels/LevelStateHandler.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"

namespace Game::Board {

using Core::BoosterType;
using Core::CardEvent;
using Core::CardEventData;
using Core::GameplayState;
using Core::operator&;

static constexpr std::string_view NothingToUndo = "MoveHints/Undo";
static constexpr std::string_view OnlyLastMoveUndone = "MoveHints/UndoOnce";
static constexpr std::string_view MoveIsFinal = "MoveHints/UndoTooLate";

GameStateViewSystem::GameStateViewSystem(Core::LogicWorld& logicWorld, ViewWorld& viewWorld,
                                         const Core::AnimationWorld& animationWorld, Tabletop& table,
                                         const BoardContext& context)
    : m_world(logicWorld), m_viewWorld(viewWorld), m_animationWorld(animationWorld), m_table(table), m_context(context) {}

void GameStateViewSystem::Initialize() {
    IGameWindowView& window = m_context.window;
    const bool isTutorial = m_context.logic.levelData->meta.tutorialType == Core::Levels::TutorialType::General;
    FitToChangedScreen();
    window.SetLevelNumber(m_world.gameState.currentLevel);
    window.SetWildJokerButtonState(!isTutorial);
    window.SetInGameStreakView(m_context.logic.IsInGameStreakAvailable(), m_context.look == Look::New,
                               m_context.logic.inGameStreakConfig.minLevel);
    ShowSteps();
    ShowBoosterStates();
    ShowTutorials();

    m_subscriptions.push_back(m_context.signals.onContinueGame.Subscribe(
        [this](int32_t moves) { m_world.gameplayStateSwapEventQueue.Add(GameplayState::Continue, {.movesCount = moves}); }));
    m_subscriptions.push_back(m_context.signals.onActivateWildJokerSelection.Subscribe(
        [this](bool isActive, const WildJokerSelectionAnswer& answer) { SendWildJokerSelectionData(isActive, answer); }));
    m_subscriptions.push_back(window.OnUndoUsed.Subscribe([this] { ProcessUndoRequest(); }));
    m_subscriptions.push_back(
        window.OnHintUsed.Subscribe([this] { m_world.cardSwapEventQueue.Add(CardEvent::OnUseHintRequest); }));
    m_subscriptions.push_back(
        window.OnWildJokerUsed.Subscribe([this](uint16_t playStack) { ProcessWildJokerRequest(playStack); }));
}

void GameStateViewSystem::ShowTutorials() {
    const Core::LogicDataContext& logic = m_context.logic;
    const Core::Levels::LevelDto& level = *logic.levelData;
    const auto has = [&](Core::Levels::LevelType type) { return Core::HasFlag(level.gameplay.levelType, type); };
    const bool hasLockers = has(Core::Levels::LevelType::Lockers);
    const bool hasPuzzles = !level.layout.puzzleCards.empty();
    const bool isClassic = m_context.look == Look::Classic;
    IGameWindowView& window = m_context.window;

    const Services::Saves::UserData* user = m_context.user;
    if (user && logic.IsInGameStreakAvailable() && user->inGameStreakData.shouldShowInGameStreakTutorial) {
        window.OnInGameStreakTutorialShow.Fire();
    } else if (level.meta.tutorialType != Core::Levels::TutorialType::General) {
        window.OnWildJokerTutorialShow.Fire();
    }
    if (hasLockers) window.OnLockersTutorialShow.Fire();
    if (has(Core::Levels::LevelType::OrderedCategory) && isClassic) window.OnOrderedCategoryTutorialShow.Fire();
    if (hasPuzzles) window.OnPuzzleCardTutorialShow.Fire();
    if (!user || !isClassic) return;
    for (const BoosterType booster : logic.starterBooster.boostersOrdered) {
        if (!logic.IsBoosterAvailable(booster)) continue;
        if (booster == BoosterType::Hammer && !user->starterBoosterData.isHammerCardTutorialShown) {
            (hasLockers ? window.OnHammerCardLockerTutorialShow : window.OnHammerCardTutorialShow).Fire();
        } else if (booster == BoosterType::Magnet && !user->starterBoosterData.isMagnetCardTutorialShown) {
            (hasPuzzles ? window.OnMagnetCardPuzzleTutorialShow : window.OnMagnetCardTutorialShow).Fire();
        }
    }
}

void GameStateViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.gameplayStateSwapEventQueue) ProcessStateEvent(event, payload);
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) ProcessCardEvent(event, payload);
}

void GameStateViewSystem::ProcessStateEvent(GameplayState event, const Core::GamePlayEventData& payload) {
    switch (event) {
        case GameplayState::Lose:
            SetCardsTouchable(false);
            m_context.signals.loseSignal.Fire(
                {.reason = payload.loseReason,
                 .cardsLeftAmount = Core::Levels::LevelStateHandler::GetLevelActiveCardFromState(m_world.cardEntities),
                 .lastMoveWasToHome = payload.lastMoveWasToHome});
            return;
        case GameplayState::Continue:
            SetCardsTouchable(true);
            m_context.window.RestoreSteps(m_world.gameState.currentSteps, true);
            return;
        case GameplayState::Win:
            return m_context.signals.winSignal.Fire();
        default:
            return;
    }
}

void GameStateViewSystem::ProcessCardEvent(CardEvent event, const CardEventData& payload) {
    const Core::GameStateEntity& gameState = m_world.gameState;
    switch (event) {
        case CardEvent::OnCardPlaced:
            if (!payload.isActionSuccessful) return;
            m_hasJustUndone = false;
            ShowBoosterStates();
            m_context.signals.adBreakSignal.Fire(AdBreakTriggerType::MovesMade);
            ShowSteps();
            return;
        case CardEvent::OnCategoryCompleted:
            ShowBoosterStates();
            if (gameState.categoriesCompleted < gameState.categoriesTotal) {
                m_context.signals.adBreakSignal.Fire(AdBreakTriggerType::CategoryComplete);
            }
            return;
        case CardEvent::OnStock:
        case CardEvent::OnStockRestored:
        case CardEvent::OnUseUndo:
            m_hasJustUndone = event == CardEvent::OnUseUndo;
            ShowSteps();
            ShowBoosterStates();
            return;
        case CardEvent::OnUseHint:
            return ShowBoosterStates();
        case CardEvent::OnRestoreStockRequest:
            return m_context.signals.adBreakSignal.Fire(AdBreakTriggerType::RestoreStock);
        case CardEvent::OnJokerActivated:
            m_hasJustUndone = false;
            SetCardsTouchable(true);
            ShowBoosterStates();
            return;
        default:
            return;
    }
}

// The size of the screen can change at any time: a desktop window is resized, or a phone is folded.
void GameStateViewSystem::FitToChangedScreen() {
    BoardView& board = m_table.View();
    const GameplayWindowParameters parameters = m_context.window.RequestGameplayWindowParameters();
    const float aspect = board.camera->Aspect();
    if (parameters == m_windowParameters && aspect == m_aspect) return;
    m_windowParameters = parameters;
    m_aspect = aspect;
    const float stackRoom = board.stackRoom;
    FitToScreen(board, parameters, m_context.look, ExtraWidth());
    if (board.stackRoom != stackRoom) m_table.LayOutAll();
    if (m_context.look == Look::New) {
        const float height = 2 * board.camera->size;
        m_context.window.UpdateMovesPanelLayout({board.homeSlots->WorldPosition().x, board.upperLeft->WorldPosition().y},
                                                {height * aspect, height});
    }
}

void GameStateViewSystem::ProcessFrame() {
    FitToChangedScreen();
    m_context.window.SetPlayingGameplayAnimations(m_animationWorld.HasPlayingAnimations());
    m_context.window.SetPlayingFeedback(m_viewWorld.HasPlayingFeedback());
}

void GameStateViewSystem::Destroy() {
    m_subscriptions.clear();
    m_context.window.SetPlayingGameplayAnimations(false);
    m_context.window.SetPlayingFeedback(false);
}

// ---- Buttons

void GameStateViewSystem::ProcessUndoRequest() {
    if (CanUndo()) {
        m_world.cardSwapEventQueue.Add(CardEvent::OnUseUndoRequest);
    } else {
        m_context.window.SetDescriptionText(FindUndoBlocker());
    }
}

std::string_view GameStateViewSystem::FindUndoBlocker() const {
    if (m_world.gameState.movesCount == 0) return NothingToUndo;
    return m_hasJustUndone ? OnlyLastMoveUndone : MoveIsFinal;
}

void GameStateViewSystem::ProcessWildJokerRequest(int playStack) {
    const auto containerID = m_world.FindContainer(Core::ContainerType::PlayStack, playStack);
    if (!containerID || !CanTakeJoker(m_world.containerEntities[*containerID])) return;
    m_world.cardSwapEventQueue.Add(CardEvent::OnActivateJokerRequest, {.targetContainerID = *containerID});
}

bool GameStateViewSystem::CanTakeJoker(const Core::ContainerEntity& playStack) const {
    return playStack.IsEmpty() || !m_world.cardEntities[playStack.cardList.back()].HasFlag(Core::CardState::Locked);
}

void GameStateViewSystem::SendWildJokerSelectionData(bool isActive, const WildJokerSelectionAnswer& answer) {
    std::vector<WildJokerSelectionPlayStackData> stacks;
    for (const Core::ContainerHandle stackID : m_world.playStackContainerEntities) {
        const Core::ContainerEntity& stack = m_world.containerEntities[stackID];
        if (!CanTakeJoker(stack)) continue;
        const Engine::Vector2 position = m_table.SlotOf(stack).Owner().WorldPosition();
        WildJokerSelectionPlayStackData data{.index = stack.containerIdx,
                                             .cardCount = static_cast<uint16_t>(stack.cardList.size()),
                                             .position = {position.x, position.y, 0}};
        for (const Core::CardHandle cardID : stack.cardList) {
            Card& card = m_table.CardOf(cardID);
            card.SetSortedForJoker(isActive);
            data.sortingGroups.emplace_back(*card.Owner().Get<Engine::SortingGroup>());
        }
        stacks.push_back(std::move(data));
    }
    if (answer) answer(m_table.View(), stacks);
}

// ---- Display

void GameStateViewSystem::ShowSteps() { m_context.window.SetSteps(m_world.gameState.currentSteps); }

void GameStateViewSystem::ShowBoosterStates() { m_context.window.OnBoosterStatesUpdate.Fire(CanUndo()); }

void GameStateViewSystem::SetCardsTouchable(bool isTouchable) { m_table.SetTouchable(isTouchable); }

}
