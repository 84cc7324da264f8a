#include "Game/Core/Systems/InGameStreakLogicSystem.h"

namespace Game::Core::inline Systems {

InGameStreakLogicSystem::InGameStreakLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext)
    : m_world(logicWorld), m_logicContext(logicContext) {}

void InGameStreakLogicSystem::Initialize() {
    const Levels::InGameStreakProgress saved = m_logicContext.levelSaveProgressService
                                                   ? m_logicContext.levelSaveProgressService->GetInGameStreakSave()
                                                   : Levels::InGameStreakProgress{};
    // The list of stages comes from a server and may be shorter now than when the progress was saved.
    const int lastStage = static_cast<int>(m_logicContext.inGameStreakConfig.streakStages.size()) - 1;
    m_world.gameState.currentStreak = static_cast<uint16_t>(std::max(saved.currentStreak, 0));
    m_world.gameState.currentStreakStage = static_cast<uint16_t>(std::clamp(saved.currentStage, 0, lastStage));
}

void InGameStreakLogicSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        switch (event) {
            case CardEvent::OnCardPlaced:
                HandleCardPlaced(payload);
                break;
            case CardEvent::OnStock:
                HandleStock();
                break;
            case CardEvent::OnUseUndo:
                HandleUndo(payload);
                break;
            default:
                break;
        }
    }
}

void InGameStreakLogicSystem::HandleCardPlaced(const CardEventData& event) {
    const InGameStreakActionType action = JudgeMove(event);
    if (action == InGameStreakActionType::None) {
        return;
    }
    const bool isSuccess = action == InGameStreakActionType::Success;
    const StageChange change = UpdateStreakProgress(isSuccess ? m_world.gameState.currentStreak + 1 : 0);
    m_world.cardSwapEventQueue.Add(CardEvent::OnInGameStreakChanged, {.inGameStreakActionType = action,
                                                                      .isInGameStreakTierCompleted = change.isTierCompleted,
                                                                      .isInGameStreakCycled = change.isCycled});
}

void InGameStreakLogicSystem::HandleStock() {
    if (!m_logicContext.inGameStreakConfig.stockBreakStreak) {
        return;
    }
    const bool hadStreak = m_world.gameState.currentStreak > 0;
    UpdateStreakProgress(0);
    if (hadStreak) {
        m_world.cardSwapEventQueue.Add(CardEvent::OnInGameStreakChanged,
                                       {.inGameStreakActionType = InGameStreakActionType::Fail});
    }
}

// UndoSystem has already restored the old streak in `gameState`, so UpdateStreakProgress only saves it.
void InGameStreakLogicSystem::HandleUndo(const CardEventData& event) {
    if (!event.isActionSuccessful) {
        return;
    }
    UpdateStreakProgress(m_world.gameState.currentStreak);
    const int streakAmount = StreakAmountOfStage();
    m_world.cardSwapEventQueue.Add(
        CardEvent::OnInGameStreakChanged,
        {.inGameStreakActionType = InGameStreakActionType::Undo,
         .isInGameStreakTierUndone = streakAmount >= 1 && m_world.gameState.currentStreak == streakAmount - 1});
}

InGameStreakActionType InGameStreakLogicSystem::JudgeMove(const CardEventData& event) const {
    using enum InGameStreakActionType;
    if (!event.isPrimaryMoveAction || event.isNeutralForStreak || event.sourceContainerID == event.targetContainerID) {
        return None;
    }
    const InGameStreakActionType fail = m_world.gameState.currentStreak > 0 ? Fail : None;
    switch (m_world.containerEntities[event.targetContainerID].containerType) {
        case ContainerType::Home:
            return event.isActionSuccessful ? Success : fail;
        case ContainerType::PlayStack:
            if (!event.isActionSuccessful || m_logicContext.inGameStreakConfig.moveBreakStreak) {
                return fail;
            }
            return IsGoodPlayStackMove(event) ? Success : None;
        case ContainerType::Stock:
        case ContainerType::Waste:
            break;
    }
    return None;
}

// A card that is placed in an empty play stack does not count. A joined puzzle word counts, even if it is the only card
// of its stack. A joker only counts if it is placed on another joker.
bool InGameStreakLogicSystem::IsGoodPlayStackMove(const CardEventData& event) const {
    const CardEntity& card = m_world.cardEntities[event.cardID];
    if (card.positionInContainer == 0) {
        return event.activatedCardType == ActivatedCardType::Puzzle;
    }
    const auto& list = m_world.containerEntities[event.targetContainerID].cardList;
    return list.size() >= 2 && (!card.IsJoker() || m_world.cardEntities[list[list.size() - 2]].IsJoker());
}

InGameStreakLogicSystem::StageChange InGameStreakLogicSystem::UpdateStreakProgress(int currentStreak) {
    Levels::InGameStreakProgress progress{.currentStreak = currentStreak,
                                          .currentStage = m_world.gameState.currentStreakStage};
    StageChange change;
    if (progress.currentStreak >= StreakAmountOfStage()) {
        const int lastStage = static_cast<int>(m_logicContext.inGameStreakConfig.streakStages.size()) - 1;
        change = {.isTierCompleted = true, .isCycled = progress.currentStage >= lastStage};
        progress.currentStage = std::min(progress.currentStage + 1, lastStage);
        progress.currentStreak = 0;
    }
    m_world.gameState.currentStreak = static_cast<uint16_t>(progress.currentStreak);
    m_world.gameState.currentStreakStage = static_cast<uint16_t>(progress.currentStage);
    if (m_logicContext.levelSaveProgressService) {
        m_logicContext.levelSaveProgressService->SaveInGameStreak(progress);
    }
    return change;
}

int InGameStreakLogicSystem::StreakAmountOfStage() const {
    return m_logicContext.inGameStreakConfig.streakStages[m_world.gameState.currentStreakStage].streakAmount;
}

}
