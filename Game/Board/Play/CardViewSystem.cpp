#include "Game/Board/Play/CardViewSystem.h"

#include <algorithm>

#include "Engine/Application/Application.h"
#include "Game/Board/GameplaySignals.h"
#include "Game/Board/Moves/DropTarget.h"
#include "Game/Board/Moves/MoveHints.h"
#include "Game/Core/Rules/StarterBoosterHelper.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

using Core::CardEvent;
using Core::CardEventData;
using Core::CardHandle;
using Core::CardState;
using Core::ContainerHandle;
using Core::ContainerType;
using Core::LogicWorld;
using Services::Audio::AudioClipType;

// Drawing order of a completed category while it disappears: above any new card in its home slot.
static constexpr uint16_t OnTopOfAll = 200;
static constexpr float SecondsToCollect = 0.16f;   // duration of the clip "Collect"
static constexpr float SecondsToComplete = 0.78f;  // slightly less than the duration of the clip "Complete"

CardViewSystem::CardViewSystem(LogicWorld& logicWorld, ViewWorld& viewWorld, Tabletop& table, AnimationScope animations,
                               const BoardContext& context)
    : m_world(logicWorld), m_viewWorld(viewWorld), m_table(table), m_animations(animations), m_context(context),
      m_hand(logicWorld, viewWorld, table, context.look) {}

void CardViewSystem::Initialize() {
    m_table.SetUp();
    StockContainer& stock = *m_table.View().stock;
    m_stockTapped = stock.pile->clicked.Subscribe([this] { TapStock(); });
    m_restoreAsked = stock.onRestoreStockClicked.Subscribe([this] {
        m_viewWorld.cardViewSwapEventQueue.Add(CardViewEvent::OnRestoreStockClicked, {.isActionSuccessful = true});
    });
}

void CardViewSystem::Destroy() { m_table.Clear(); }

void CardViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) ProcessViewEvent(event, payload);
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) ProcessCardEvent(event, payload);
    // The rules have already answered a request, but their events only arrive in the next pass. Until then, cards that
    // they have removed must stay visible, because a magnet may pull them.
    const bool isAnswerDue = std::ranges::any_of(
        m_world.cardSwapEventQueue, [](const auto& entry) { return entry.event == CardEvent::OnCardPlaceRequest; });
    if (isAnswerDue) return;
    if (!m_world.cardSwapEventQueue.IsEmpty() || !m_viewWorld.cardViewSwapEventQueue.IsEmpty()) HideRemovedCards();
}

// ---- Player actions

void CardViewSystem::ProcessViewEvent(CardViewEvent event, const CardViewEventData& payload) {
    switch (event) {
        case CardViewEvent::OnBeginDrag:
            if (!IsPlaying()) return;
            if (payload.isActionSuccessful) {
                PickUp(payload.cardID);
            } else if (const auto hint = FindTouchHint(m_world, payload.cardID)) {
                ShowDescription(hint->text);
            }
            return;
        case CardViewEvent::OnDrag:
            if (m_hand.WasPickedUpBy(payload.cardID)) m_hand.MoveTo(payload.position);
            return;
        case CardViewEvent::OnEndDrag:
            if (m_hand.WasPickedUpBy(payload.cardID)) Drop(payload);
            return;
        case CardViewEvent::OnStockClicked:
            if (IsPlaying()) Draw();
            return;
        case CardViewEvent::OnRestoreStockClicked:
            if (IsPlaying()) RestoreStock();
            return;
        case CardViewEvent::OnAnimationEnded:
        case CardViewEvent::OnCardDestroy:
            return;
    }
}

// If the player uses several fingers, the last touch counts.
void CardViewSystem::PickUp(CardHandle cardID) {
    PutBack();
    // A joker that is still flying to the board arrives at once.
    m_context.signals.onWildJokerUsedAnim.Fire({.stopAnim = true});
    m_hand.PickUp(cardID);
    if (!m_hand.IsEmpty()) m_table.LayOut(m_hand.Source());
}

void CardViewSystem::PutBack() {
    if (m_hand.IsEmpty()) return;
    const ContainerHandle source = m_hand.Source();
    m_hand.Open();
    m_table.LayOut(source);
}

void CardViewSystem::Drop(const CardViewEventData& drop) {
    const ContainerHandle source = m_hand.Source();
    // The level may have ended during the drag.
    if (!drop.isActionSuccessful || !IsPlaying() || !m_table.CanTakeFrom(source)) return PutBack();

    const auto target = FindDropTarget(m_context.application.colliders, m_world, m_table.CardOf(drop.cardID));
    m_dropped = m_hand.Open();
    const bool isClosed = target && m_world.containerEntities[*target].containerState != Core::ContainerState::Active;
    if (target && (isClosed || m_table.IsMoving(*target))) {
        // The rules could accept a drop onto a closed slot, or onto a container with moving cards. So the rules are not
        // asked: the drop is reported as failed, and costs no move.
        m_world.cardSwapEventQueue.Add(
            CardEvent::OnCardPlaced,
            {.cardID = m_dropped.front(), .sourceContainerID = source, .targetContainerID = *target});
        return;
    }
    // Cards that are dropped beside all containers are offered to the stock. The rules always refuse that, and
    // ShowRefusal puts the cards back.
    m_world.cardSwapEventQueue.Add(CardEvent::OnCardPlaceRequest,
                                   CardEventData::Move(m_dropped.front(), source, target.value_or(LogicWorld::StockID)));
}

void CardViewSystem::TapStock() {
    if (m_table.IsMoving(LogicWorld::StockID)) return;
    if (m_table.IsMoving(LogicWorld::WasteID)) {
        if (m_context.look == Look::Classic) return;
        m_table.FinishMoving(LogicWorld::WasteID);
    }
    m_viewWorld.cardViewSwapEventQueue.Add(CardViewEvent::OnStockClicked, {.isActionSuccessful = true});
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

// ---- Events of the rules

void CardViewSystem::ProcessCardEvent(CardEvent event, const CardEventData& payload) {
    switch (event) {
        case CardEvent::OnCardPlaced:
            return payload.isActionSuccessful ? ShowMove(payload) : ShowRefusal(payload);
        case CardEvent::OnCategoryCompleted:
            return CompleteCategory(payload.cardID, payload.sourceContainerID);
        case CardEvent::OnStock:
        case CardEvent::OnStockRestored: {
            m_table.LayOut(LogicWorld::StockID);
            m_table.LayOut(LogicWorld::WasteID);
            const bool isLastDraw = event == CardEvent::OnStock && m_world.containerEntities[LogicWorld::StockID].IsEmpty();
            if (isLastDraw) BlockOnNewBoard(LogicWorld::WasteID);
            if (event == CardEvent::OnStockRestored) BlockOnNewBoard(LogicWorld::StockID);
            return;
        }
        case CardEvent::OnUseUndo:
            if (payload.isActionSuccessful && payload.undoType == Core::UndoType::RestoreStock) {
                m_context.signals.onRestoreStockUndone.Fire();
            }
            m_hand.Open();
            EndCompletions();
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
    if (m_world.containerEntities[move.targetContainerID].containerType == ContainerType::Home) ShowMoveToHome(move);
    // On the new board, the player has to wait until an uncovered card has turned over, and until two puzzle halves
    // have joined.
    BlockOnNewBoard(move.sourceContainerID);
    if (move.activatedCardType == Core::ActivatedCardType::Puzzle) BlockOnNewBoard(move.targetContainerID);
}

void CardViewSystem::BlockOnNewBoard(ContainerHandle containerID) {
    if (m_context.look == Look::New) m_table.BlockWhile([this, containerID] { return m_table.IsMoving(containerID); });
}

void CardViewSystem::ShowMoveToHome(const CardEventData& move) {
    if (m_dropped.size() > 1) m_context.audio.PlayClip(AudioClipType::CardMoveClip, 0.5f);
    const ContainerHandle homeID = move.targetContainerID;
    // A completed category has already left the slot. CompleteCategory plays its sound and effect.
    if (m_world.containerEntities[homeID].IsEmpty()) return;
    m_animations.Chain(ToAnimKey(homeID)).AppendCallback([this, homeID, cardID = move.cardID] {
        const Core::CardEntity& card = m_world.cardEntities[cardID];
        m_context.audio.PlayClip(AudioClipType::HouseClip);
        m_table.SlotOf(m_world.containerEntities[homeID]).ShowTake(card.IsOrderedCard());
        m_table.CardOf(card.categoryCardID).Play("Take");
        if (m_context.look == Look::New) m_table.CardOf(card.categoryCardID).BounceCount(SecondsToCollect);
    });
}

void CardViewSystem::ShowRefusal(const CardEventData& move) {
    m_table.LayOut(move.sourceContainerID);
    for (const CardHandle cardID : m_dropped) m_table.CardOf(cardID).Play("Shake");

    const auto hint = FindMoveHint(m_world, m_context.logic, move, m_context.look);
    if (!hint) return;
    ShowDescription(hint->text);
    if (hint->wrongOrder) {
        m_viewWorld.analyticsSwapEventQueue.Add(
            AnalyticsEvent::PopupShowEvent,
            {.cardID = m_world.cardEntities[move.cardID].categoryCardID, .paramType = *hint->wrongOrder});
    }
}

// Replaces the dropped half with the joined card, which then flies to the place of the other half.
void CardViewSystem::JoinPuzzle(const CardEventData& move) {
    const Engine::Vector2 place = m_table.CardOf(move.puzzlePart1CardID).picture->WorldPosition();
    m_table.ShowNewCardAt(move.cardID, place);
    Engine::Object& halves = m_context.application.templates.Create("Board/PuzzleJoin", *m_table.CardOf(move.cardID).picture,
                                                                    {{"look", NameOf(m_context.look)}});
    for (const CardHandle half : {move.puzzlePart1CardID, move.puzzlePart2CardID}) {
        const bool isTop = m_world.cardEntities[half].cardType == Core::CardType::PuzzleTop;
        Card& card = m_table.CardOf(half);
        halves.Find(isTop ? "Top" : "Bottom")->Get<Engine::SpriteRenderer>()->SetSprite(card.icon->Picture());
        card.ChangeState(CardState::Invisible);
    }
}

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
    // The last word is in the hand again if the player has touched it in the same frame in which it was dropped.
    if (!m_hand.IsEmpty() && m_hand.Source() == homeID) m_hand.Open();
    m_table.LayOutCompleted(categoryCardID, homeID);
    m_table.HoldBack(categoryCardID);
    m_completed.push_back(categoryCardID);
    m_animations.Chain(ToAnimKey(homeID)).AppendEmpty().After(m_animations.Chain(Core::StarterBoosterHelper::MagnetFly));
    // The delay starts when the last word has arrived.
    m_animations.Chain(ToAnimKey(homeID))
        .AppendDelay(SecondsToCollect)
        .AppendCallback([this, categoryCardID, homeID] {
            if (std::ranges::count(m_completed, categoryCardID) == 0) return;
            const bool isWon = m_world.gameState.IsWon();
            m_context.audio.PlayClip(isWon ? AudioClipType::WinScreenClip : AudioClipType::FinishedCategoryClip);
            m_table.SlotOf(m_world.containerEntities[homeID])
                .ShowComplete(m_world.cardEntities[categoryCardID].IsOrderedCard());
            m_table.CardOf(categoryCardID).SetOrder(OnTopOfAll);
            m_table.CardOf(categoryCardID).Play("Complete");
        })
        .AppendDelay(SecondsToComplete)
        .AppendCallback([this, categoryCardID] {
            if (std::erase(m_completed, categoryCardID) > 0) m_table.Release(categoryCardID);
        });
}

void CardViewSystem::EndCompletions() {
    for (const CardHandle categoryCardID : std::exchange(m_completed, {})) {
        m_table.CardOf(categoryCardID).Play("Lie");
        m_table.Release(categoryCardID);
    }
}

void CardViewSystem::ActivateJoker(const CardEventData& joker) {
    auto& flight = m_context.signals.onWildJokerUsedAnim;
    flight.Fire({.stopAnim = true});
    m_table.HoldBack(joker.cardID);
    m_table.LayOut(joker.targetContainerID);
    const Engine::Vector2 place =
        m_table.PositionOf(joker.targetContainerID, m_world.cardEntities[joker.cardID].positionInContainer);
    flight.Fire(
        {.from = m_context.application.colliders.ToWorld(m_context.window.WildJokerButtonTransform().WorldPosition()),
         .to = place,
         .onComplete = [this, cardID = joker.cardID, place] {
             m_table.ShowNewCardAt(cardID, place);
             m_table.CardOf(cardID).SetFacade(CardFacade::Fresh, true);
             m_table.Release(cardID);
         }});
    m_table.BlockWhile([this, cardID = joker.cardID] { return m_viewWorld.cardViewEntities[cardID.index].isHeldBack; });
}

void CardViewSystem::HideRemovedCards() {
    for (const CardHandle cardID : m_table.FindRemovedCards()) {
        Card& card = m_table.CardOf(cardID);
        if (!m_world.cardEntities[cardID].IsJoker()) {
            card.ChangeState(CardState::Invisible);
            continue;
        }
        card.PlayAndChangeState(CardState::Invisible, "Vanish");
        m_context.application.templates.Create("Board/Smoke", m_table.View().Owner())
            .SetWorldPosition(card.Owner().WorldPosition());
        m_viewWorld.cardViewSwapEventQueue.Add(CardViewEvent::OnCardDestroy, {.cardID = cardID});
    }
}

void CardViewSystem::ShowDescription(std::string_view text) { m_context.window.SetDescriptionText(text); }

}
