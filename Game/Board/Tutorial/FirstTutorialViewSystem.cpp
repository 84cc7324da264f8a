#include "Game/Board/Tutorial/FirstTutorialViewSystem.h"

#include <algorithm>

#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

using Core::CardEvent;
using Core::CardHandle;
using Core::CardState;
using Core::ContainerHandle;
using Core::ContainerType;
using Core::operator|;
using Core::TutorialStepEntity;
using Core::TutorialStepStateType;
using Core::TutorialTargetType;

namespace {

constexpr const char* DescriptionKeys[] = {"Tutorial/Hint1", "Tutorial/Hint2", "Tutorial/Hint3",
                                           "Tutorial/Hint4", "Tutorial/Hint5", "Tutorial/Hint6"};

// Cards are numbered as in the level file: each category card is followed by its word cards.
constexpr struct {
    uint16_t card;
    TutorialTargetType target;
    uint16_t targetIndex;  // of a card, a home slot or a stack
    uint16_t description;
} Steps[] = {
    {6, TutorialTargetType::ToEmptyHome, 1, 0},   {7, TutorialTargetType::ToCard, 6, 0},
    {9, TutorialTargetType::ToCard, 7, 0},        {11, TutorialTargetType::ToEmptyHome, 2, 0},
    {13, TutorialTargetType::ToCard, 11, 0},      {1, TutorialTargetType::ToCard, 5, 1},
    {2, TutorialTargetType::ToCard, 1, 1},        {5, TutorialTargetType::ToCard, 3, 1},
    {19, TutorialTargetType::Stock, 0, 2},        {19, TutorialTargetType::ToCard, 20, 2},
    {0, TutorialTargetType::Stock, 0, 3},         {0, TutorialTargetType::ToEmptyHome, 0, 3},
    {3, TutorialTargetType::ToCard, 0, 3},        {4, TutorialTargetType::ToCard, 3, 3},
    {14, TutorialTargetType::ToEmptyStack, 0, 4}, {0, TutorialTargetType::Finish, 0, 5},
};

// Number of cards of the first stack that turn face up and go home automatically, as an example.
constexpr size_t FirstMoveCards = 4;

}

void FirstTutorialViewSystem::Initialize() {
    m_tutorial.tutorialDescriptionKeys.assign(std::begin(DescriptionKeys), std::end(DescriptionKeys));
    for (const auto& step : Steps) {
        const bool isOntoCard = step.target == TutorialTargetType::ToCard;
        m_tutorial.tutorialStepEntities.Add({.targetCardIndex = isOntoCard ? step.targetIndex : uint16_t{0},
                                             .cardIndex = step.card,
                                             .targetIndex = isOntoCard ? uint16_t{0} : step.targetIndex,
                                             .descriptionIndex = step.description,
                                             .targetType = step.target});
    }
    PlayFirstMove();
}

void FirstTutorialViewSystem::PlayFirstMove() {
    const auto stackID = m_world.FindContainer(ContainerType::PlayStack, 0);
    const auto homeID = m_world.FindContainer(ContainerType::Home, 0);
    if (!stackID || !homeID) return;
    const auto& stack = m_world.containerEntities[*stackID].cardList;
    if (stack.size() < FirstMoveCards) return;
    const size_t first = stack.size() - FirstMoveCards;
    for (size_t i = first; i + 1 < stack.size(); ++i) {
        m_world.cardEntities[stack[i]].logicalState = CardState::Under | CardState::Available;
    }
    m_table.LayOut(*stackID);

    // Guide allows only moves from this home slot, and no card can be dragged from there. So the player cannot move any
    // card during the example.
    m_table.Guide(Tabletop::Guidance{.source = *homeID, .target = *homeID});
    m_world.cardSwapEventQueue.Add(
        CardEvent::OnCardPlaceRequest,
        {.cardID = stack[first], .sourceContainerID = *stackID, .targetContainerID = *homeID, .isActionSuccessful = true});
}

// ---- Player actions

void FirstTutorialViewSystem::ProcessQueue() {
    if (m_tutorial.tutorialStepEntities.Length() == 0) return;
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (event == CardEvent::OnCardPlaced) ProcessPlacement(payload);
        if (event == CardEvent::OnCategoryCompleted) ShowNextStep();
    }
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) {
        if (event == CardViewEvent::OnAnimationEnded && payload.isActionSuccessful) ShowNextStep();
        if (event == CardViewEvent::OnStockClicked) ProcessStockClick(payload.isActionSuccessful);
    }
}

// Every touch ends the hint animation, even a tap. The animation restarts unless the touch has completed the step.
void FirstTutorialViewSystem::ProcessFrame() {
    if (m_tutorial.tutorialStepEntities.Length() == 0 || m_hint.IsOn()) return;
    TutorialStepEntity& step = m_tutorial.tutorialStepEntities[CurrentStep()];
    const bool isCardInPlace = m_viewWorld.cardViewEntities[step.cardIndex].isLaid;
    if (step.stateType != TutorialStepStateType::InProgress || !isCardInPlace) return;
    step.stateType = TutorialStepStateType::NotStarted;
    ShowTutorialStep(step);
}

void FirstTutorialViewSystem::ProcessPlacement(const Core::CardEventData& placement) {
    const uint16_t index = CurrentStep();
    TutorialStepEntity& step = m_tutorial.tutorialStepEntities[index];
    if (!placement.isActionSuccessful) {
        step.stateType = TutorialStepStateType::NotStarted;
        ShowTutorialStep(step);
    } else if (placement.cardID.index == step.cardIndex) {
        CompleteStep(index);
    }
}

void FirstTutorialViewSystem::ProcessStockClick(bool isSuccessful) {
    const uint16_t index = CurrentStep();
    TutorialStepEntity& step = m_tutorial.tutorialStepEntities[index];
    if (isSuccessful) {
        CompleteStep(index);
    } else {
        step.stateType = TutorialStepStateType::NotStarted;
        ShowTutorialStep(step);
    }
}

void FirstTutorialViewSystem::CompleteStep(uint16_t index) {
    m_hint.Stop();
    m_tutorial.tutorialStepEntities[index].stateType = TutorialStepStateType::Completed;
    m_tutorial.tutorialStepSwapEventQueue.Add(Core::TutorialStepEvent::OnStepComplete, {.tutorialStepID = {index}});
}

// ---- Showing the steps

uint16_t FirstTutorialViewSystem::CurrentStep() const {
    const auto& steps = m_tutorial.tutorialStepEntities;
    const auto current = std::ranges::find_if(
        steps, [](const TutorialStepEntity& step) { return step.stateType != TutorialStepStateType::Completed; });
    return current == steps.end() ? uint16_t{0} : static_cast<uint16_t>(current - steps.begin());
}

void FirstTutorialViewSystem::ShowNextStep() {
    if (m_tutorial.tutorialStepEntities.Length() == 0) return;
    TutorialStepEntity& step = m_tutorial.tutorialStepEntities[CurrentStep()];
    if (step.targetType == TutorialTargetType::Finish) {
        Finish();
    } else {
        ShowTutorialStep(step);
    }
}

void FirstTutorialViewSystem::ShowTutorialStep(TutorialStepEntity& step) {
    const auto targetID = FindTarget(step);
    if (step.stateType == TutorialStepStateType::InProgress || !targetID) return;
    step.stateType = TutorialStepStateType::InProgress;

    const CardHandle cardID{step.cardIndex};
    const ContainerHandle sourceID = m_world.cardEntities[cardID].containerID;
    m_table.Guide(Tabletop::Guidance{.source = sourceID, .target = *targetID});
    m_window.SetDescriptionText(m_tutorial.tutorialDescriptionKeys[step.descriptionIndex],
                                Services::Windows::Description::Tutorial);
    if (step.targetType == TutorialTargetType::Stock) return m_hint.ShowDraw(cardID);

    const auto& source = m_world.containerEntities[sourceID].cardList;
    m_hint.ShowMove(std::span(source).subspan(m_world.cardEntities[cardID].positionInContainer),
                    m_table.PositionOf(*targetID, static_cast<int>(m_world.containerEntities[*targetID].cardList.size())),
                    TutorialHand::Yes);
}

void FirstTutorialViewSystem::Finish() {
    m_table.Guide({});
    m_window.SetDescriptionText(m_tutorial.tutorialDescriptionKeys.back(), Services::Windows::Description::Tutorial);
    m_tutorial.tutorialStepEntities.Clear();
}

std::optional<ContainerHandle> FirstTutorialViewSystem::FindTarget(const TutorialStepEntity& step) const {
    switch (step.targetType) {
        case TutorialTargetType::ToCard:
            return m_world.cardEntities[step.targetCardIndex].containerID;
        case TutorialTargetType::ToEmptyHome:
            return m_world.FindContainer(ContainerType::Home, step.targetIndex);
        case TutorialTargetType::ToEmptyStack:
            return m_world.FindContainer(ContainerType::PlayStack, step.targetIndex);
        case TutorialTargetType::Stock:
            return Core::LogicWorld::WasteID;
        case TutorialTargetType::Finish:
            return std::nullopt;
    }
    return std::nullopt;
}

}
