#include "Game/Core/Systems/GameStateLogicSystem.h"

namespace Game::Core::inline Systems {

GameStateLogicSystem::GameStateLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext)
    : m_world(logicWorld), m_logicContext(logicContext) {}

void GameStateLogicSystem::Initialize() {
    const Levels::LevelDto& level = *m_logicContext.levelData;
    m_world.gameState = {.levelID = static_cast<uint16_t>(level.meta.levelId),
                         .currentLevel = static_cast<uint16_t>(m_logicContext.LevelNumber()),
                         .maxSteps = static_cast<uint16_t>(level.gameplay.movesLimit),
                         .categoriesCompleted = static_cast<uint16_t>(level.stats.categoriesCompleted),
                         .categoriesTotal = static_cast<uint16_t>(level.gameplay.totalCategories),
                         .movesCount = static_cast<uint16_t>(level.stats.movesCount),
                         .currentSteps = static_cast<int16_t>(level.stats.currentSteps),
                         .currentState = GameplayState::Game};
    m_world.gameplayStateSwapEventQueue.Add(GameplayState::Initialized);
    if (level.stats.loseReason != LoseReason::None) {
        Lose(level.stats.loseReason, true);
    }
}

void GameStateLogicSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        ProcessCardEvent(event, payload);
    }
    for (const auto& [event, payload] : m_world.gameplayStateSwapEventQueue) {
        ProcessGameplayStateEvent(event, payload);
    }
}

void GameStateLogicSystem::ProcessCardEvent(CardEvent event, const CardEventData& payload) {
    GameStateEntity& gameState = m_world.gameState;
    switch (event) {
        case CardEvent::OnCardPlaced:
            if (payload.isActionSuccessful && ShouldSpendMoveOnCardPlaced(payload)) {
                HandleSteps();
            }
            break;
        case CardEvent::OnStock:
            if (ShouldSpendMoveOnStock(payload)) {
                HandleSteps();
            }
            break;
        case CardEvent::OnStockRestored:
            if (payload.isActionSuccessful) {
                HandleSteps();
            }
            break;
        case CardEvent::OnCategoryCompleted:
            if (++gameState.categoriesCompleted == gameState.categoriesTotal) {
                gameState.currentState = GameplayState::WinRequested;
                m_world.gameplayStateSwapEventQueue.Add(GameplayState::WinRequested);
            }
            break;
        case CardEvent::OnJokerActivated:
            gameState.currentState = GameplayState::Game;
            break;
        case CardEvent::OnCardBeforeLosePlaced:
            if (gameState.categoriesCompleted != gameState.categoriesTotal) {
                gameState.currentSteps = 0;
                HandleLose(LoseReason::StepsOver);
            }
            break;
        default:
            break;
    }
}

void GameStateLogicSystem::ProcessGameplayStateEvent(GameplayState event, const GamePlayEventData& payload) {
    GameStateEntity& gameState = m_world.gameState;
    switch (event) {
        case GameplayState::WinRequested:
            gameState.currentState = GameplayState::Win;
            m_world.gameplayStateSwapEventQueue.Add(GameplayState::Win);
            break;
        case GameplayState::NoMovesLeft:
            HandleLose(LoseReason::MovesBlocked);
            break;
        case GameplayState::Continue:
            gameState.currentState = GameplayState::Game;
            gameState.currentSteps = static_cast<int16_t>(gameState.currentSteps + payload.movesCount);
            m_world.cardSwapEventQueue.Add(CardEvent::OnCheckNoMovesLeft);
            break;
        default:
            break;
    }
}

bool GameStateLogicSystem::ShouldSpendMoveOnCardPlaced(const CardEventData& event) const {
    return event.isPrimaryMoveAction && ShouldSpendMoveOnCard(event.cardID);
}

// The drawn card is still on top of the stock, because this system runs before CardLogicSystem.
bool GameStateLogicSystem::ShouldSpendMoveOnStock(const CardEventData& event) const {
    const auto& stockList = m_world.containerEntities[event.sourceContainerID].cardList;
    return stockList.empty() || ShouldSpendMoveOnCard(stockList.back());
}

bool GameStateLogicSystem::ShouldSpendMoveOnCard(CardHandle cardID) const {
    const CardEntity& card = m_world.cardEntities[cardID];
    return (!card.IsMagnet() && !card.IsHammer()) || m_logicContext.ShouldSpendMoveOnBooster();
}

void GameStateLogicSystem::HandleSteps() {
    GameStateEntity& gameState = m_world.gameState;
    if (gameState.currentSteps < 0 || m_world.isSimulation) {
        return;
    }
    ++gameState.movesCount;
    if (gameState.currentSteps <= 1) {
        gameState.currentSteps = 0;
        m_world.cardSwapEventQueue.Add(CardEvent::OnCardBeforeLosePlaced);
    } else {
        --gameState.currentSteps;
    }
}

void GameStateLogicSystem::HandleLose(LoseReason loseReason) {
    if (m_world.gameState.currentState != GameplayState::Lose) {
        Lose(loseReason, WasLastMoveToHome());
    }
}

bool GameStateLogicSystem::WasLastMoveToHome() const {
    const auto& undoStack = m_world.undo.undoStack;
    return undoStack.empty() ||
           m_world.containerEntities[undoStack.back().targetContainerID].containerType == ContainerType::Home;
}

void GameStateLogicSystem::Lose(LoseReason loseReason, bool lastMoveWasToHome) {
    m_world.gameState.loseReason = loseReason;
    m_world.gameState.currentState = GameplayState::Lose;
    m_world.gameplayStateSwapEventQueue.Add(GameplayState::Lose,
                                            {.loseReason = loseReason, .lastMoveWasToHome = lastMoveWasToHome});
}

}
