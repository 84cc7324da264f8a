#include "Game/Board/Play/CardViewSystem.h"

#include "Engine/Application/Application.h"
#include "Game/Board/GameplaySignals.h"
#include "Game/Board/IGameWindowView.h"
#include "Game/Board/Moves/DropTarget.h"
#include "Game/Board/Moves/MoveHints.h"
#include "Game/Core/Rules/StarterBoosterHelper.h"
#include "Game/Services/Audio/AudioSourceManager.h"

namespace Game::Board {

using Core::CardEvent;
using Core::CardEventData;
using Core::CardHandle;
using Core::CardState;
using Core::ContainerHandle;
using Core::ContainerType;
using Core::LogicWorld;
using Services::Audio::AudioClipType;

// A completed category leaves above whatever takes its place.
static constexpr uint16_t OnTopOfAll = 200;
// As long as the clips.
static constexpr float SecondsToCollect = 0.16f;
static constexpr float SecondsToComplete = 0.78f;

CardViewSystem::CardViewSystem(LogicWorld& logicWorld, ViewWorld& viewWorld, Tabletop& table, AnimationScope animations,
                               const BoardContext& context)
    : m_world(logicWorld), m_viewWorld(viewWorld), m_table(table), m_animations(animations), m_context(context),
      m_hand(logicWorld, viewWorld, table, context.look) {}

void CardViewSystem::Initialize() {
    m_table.SetUp();
    m_stockTapped = m_table.View().stock->pile->clicked.Subscribe([this] {
        const bool isEmpty = m_world.containerEntities[LogicWorld::StockID].IsEmpty();
        m_viewWorld.cardViewSwapEventQueue.Add(
            isEmpty ? CardViewEvent::OnRestoreStockClicked : CardViewEvent::OnStockClicked, {.isActionSuccessful = true});
    });
}

void CardViewSystem::Destroy() { m_table.Clear(); }

void CardViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) ProcessViewEvent(event, payload);
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) ProcessCardEvent(event, payload);
    if (!m_world.cardSwapEventQueue.IsEmpty() || !m_viewWorld.cardViewSwapEventQueue.IsEmpty()) RemoveGone();
}

// ---- What the player does

void CardViewSystem::ProcessViewEvent(CardViewEvent event, const CardViewEventData& payload) {
    switch (event) {
        case CardViewEvent::OnBeginDrag:
            if (!IsPlaying()) return;
            if (payload.isActionSuccessful) {
                PickUp(payload.cardID);
            } else if (const auto hint = FindTouchHint(m_world, payload.cardID)) {
                Say(hint->text);
            }
            return;
        case CardViewEvent::OnDrag:
            return m_hand.MoveTo(payload.position);
        case CardViewEvent::OnEndDrag:
            return Drop(payload.cardID);
        case CardViewEvent::OnStockClicked:
            if (IsPlaying()) Draw();
            return;
        case CardViewEvent::OnRestoreStockClicked:
            if (IsPlaying()) RestoreStock();
            return;
        case CardViewEvent::OnAnimationEnded:
            return ShowArrival(payload);
        case CardViewEvent::OnCardDestroy:
            return;
    }
}

void CardViewSystem::PickUp(CardHandle cardID) {
    m_hand.PickUp(cardID);
    if (!m_hand.IsEmpty()) m_table.LayOut(m_hand.Source());
}

void CardViewSystem::Drop(CardHandle cardID) {
    if (m_hand.IsEmpty()) return;
    const ContainerHandle source = m_hand.Source();
    const auto target = FindDropTarget(m_context.application.colliders, m_world, m_table.CardOf(cardID));
    m_dropped = m_hand.Open();
    if (!IsPlaying()) {
        // The level has ended meanwhile.
        m_table.LayOut(source);
        return;
    }
    // The rules refuse the stock, which stands for the bare table.
    m_world.cardSwapEventQueue.Add(CardEvent::OnCardPlaceRequest,
                                   CardEventData::Move(m_dropped.front(), source, target.value_or(LogicWorld::StockID)));
}

void CardViewSystem::Draw() {
    m_world.cardSwapEventQueue.Add(CardEvent::OnStock, {.sourceContainerID = LogicWorld::StockID,
                                                        .targetContainerID = LogicWorld::WasteID,
                                                        .isActionSuccessful = true,
                                                        .isPrimaryMoveAction = true});
}

void CardViewSystem::RestoreStock() {
    if (m_world.containerEntities[LogicWorld::WasteID].IsEmpty()) return;
    m_world.cardSwapEventQueue.Add(CardEvent::OnRestoreStockRequest, {.sourceContainerID = LogicWorld::WasteID,
                                                                      .targetContainerID = LogicWorld::StockID,
                                                                      .isActionSuccessful = true,
                                                                      .isPrimaryMoveAction = true});
}

// ---- What the rules answer

void CardViewSystem::ProcessCardEvent(CardEvent event, const CardEventData& payload) {
    switch (event) {
        case CardEvent::OnCardPlaced:
            return payload.isActionSuccessful ? ShowMove(payload) : ShowRefusal(payload);
        case CardEvent::OnCategoryCompleted:
            return CompleteCategory(payload.cardID, payload.sourceContainerID);
        case CardEvent::OnStock:
        case CardEvent::OnStockRestored:
            m_table.LayOut(LogicWorld::StockID);
            m_table.LayOut(LogicWorld::WasteID);
            return;
        case CardEvent::OnUseUndo:
            if (payload.isActionSuccessful && payload.undoType == Core::UndoType::RestoreStock) {
                m_context.signals.onRestoreStockUndone.Fire();
            }
            m_hand.Open();
            m_table.LayOutAll();
            return;
        case CardEvent::OnJokerActivated:
            return ActivateJoker(payload);
        default:
            return;
    }
}

void CardViewSystem::ShowMove(const CardEventData& move) {
    if (move.activatedCardType == Core::ActivatedCardType::Puzzle) {
        move.isStarterBoosterFollowUp ? JoinPuzzleAfterMagnet(move) : JoinPuzzle(move);
    }
    m_table.LayOut(move.sourceContainerID);
    m_table.LayOut(move.targetContainerID);
}

void CardViewSystem::ShowRefusal(const CardEventData& move) {
    m_table.LayOut(move.sourceContainerID);
    for (const CardHandle cardID : m_dropped) m_table.CardOf(cardID).Play("Shake");

    const auto hint = FindMoveHint(m_world, m_context.logic, move, m_context.look);
    if (!hint) return;
    Say(hint->text);
    if (hint->wrongOrder) {
        m_viewWorld.analyticsSwapEventQueue.Add(
            AnalyticsEvent::PopupShowEvent,
            {.cardID = m_world.cardEntities[move.cardID].categoryCardID, .paramType = *hint->wrongOrder});
    }
}

// The half in the hand becomes the whole picture right where it is dropped, and that goes to the other half's place.
void CardViewSystem::JoinPuzzle(const CardEventData& move) {
    const Engine::Vector2 place = m_table.CardOf(move.puzzlePart1CardID).picture->WorldPosition();
    for (const CardHandle half : {move.puzzlePart1CardID, move.puzzlePart2CardID}) {
        m_table.CardOf(half).ChangeState(CardState::Invisible);
    }
    m_table.BringFrom(move.cardID, place);
    m_table.CardOf(move.cardID).Play("Appear");
}

// The halves are still on their way, or one waits for the other.
void CardViewSystem::JoinPuzzleAfterMagnet(const CardEventData& move) {
    const auto cards = {move.cardID, move.puzzlePart1CardID, move.puzzlePart2CardID};
    for (const CardHandle cardID : cards) m_table.HoldBack(cardID);
    m_animations.Chain(ToAnimKey(move.cardID))
        .AppendCallback([this, move, cards = std::vector(cards)] {
            const bool isTakenBack = m_world.cardEntities[move.cardID].logicalState == CardState::Invisible;
            if (!isTakenBack) JoinPuzzle(move);
            for (const CardHandle cardID : cards) m_table.Release(cardID);
        })
        .After(m_animations.Chain(Core::StarterBoosterHelper::MagnetFly));
}

void CardViewSystem::CompleteCategory(CardHandle categoryCardID, ContainerHandle homeID) {
    m_table.LayOutCompleted(categoryCardID, homeID);
    m_table.HoldBack(categoryCardID);
    m_animations.Chain(ToAnimKey(homeID)).AppendEmpty().After(m_animations.Chain(Core::StarterBoosterHelper::MagnetFly));
    // When the last of its words has arrived and gone into it.
    m_animations.Chain(ToAnimKey(homeID))
        .AppendDelay(SecondsToCollect)
        .AppendCallback([this, categoryCardID, homeID] {
            const bool isWon = m_world.gameState.IsWon();
            m_context.audio.PlayClip(isWon ? AudioClipType::WinScreenClip : AudioClipType::FinishedCategoryClip);
            Slot::Show(*m_table.SlotOf(m_world.containerEntities[homeID]).complete);
            m_table.CardOf(categoryCardID).SetOrder(OnTopOfAll);
            m_table.CardOf(categoryCardID).Play("Complete");
        })
        .AppendDelay(SecondsToComplete)
        .AppendCallback([this, categoryCardID] { m_table.Release(categoryCardID); });
}

void CardViewSystem::ActivateJoker(const CardEventData& joker) {
    const auto& colliders = m_context.application.colliders;
    m_table.BringFrom(joker.cardID, colliders.ToWorld(m_context.window.WildJokerButtonPosition()));
    m_table.LayOut(joker.targetContainerID);
}

void CardViewSystem::ShowArrival(const CardViewEventData& arrival) {
    const Core::ContainerEntity& target = m_world.containerEntities[arrival.targetContainerID];
    if (target.containerType != ContainerType::Home) return;
    m_context.audio.PlayClip(AudioClipType::HouseClip);
    Slot::Show(*m_table.SlotOf(target).take);
    m_table.CardOf(m_world.cardEntities[arrival.cardID].categoryCardID).Play("Take");
}

// Jokers go up in smoke when they have been used.
void CardViewSystem::RemoveGone() {
    for (const CardHandle cardID : m_table.FindGone()) {
        Card& card = m_table.CardOf(cardID);
        if (!m_world.cardEntities[cardID].IsJoker()) {
            card.ChangeState(CardState::Invisible);
            continue;
        }
        card.PlayTo(CardState::Invisible, "Vanish");
        m_context.application.templates.Create("Board/Smoke", m_table.View().Owner())
            .SetWorldPosition(card.Owner().WorldPosition());
        m_viewWorld.cardViewSwapEventQueue.Add(CardViewEvent::OnCardDestroy, {.cardID = cardID});
    }
}

void CardViewSystem::Say(std::string_view text) { m_context.window.SetDescriptionText(text); }

}
