#include "Game/Board/Table/Tabletop.h"

#include <algorithm>
#include <ranges>

#include "Game/Board/Table/Travels.h"

namespace Game::Board {

using Core::CardHandle;
using Core::CardState;
using Core::ContainerHandle;
using Core::ContainerType;
using Core::operator&;
using Core::operator|;
using Engine::Vector2;

namespace {

// The durations in Travels.cpp are for this distance, in board units.
constexpr float UsualDistance = 4;

constexpr int FullPile = 5;

}

Tabletop::Tabletop(const Core::LogicWorld& logicWorld, ViewWorld& viewWorld, BoardView& view, CardFactory& factory,
                   AnimationScope animations, Engine::Frame& frame, IGameWindowView& window, Look look)
    : m_world(logicWorld), m_viewWorld(viewWorld), m_view(view), m_factory(factory), m_animations(animations),
      m_block(frame, window), m_look(look) {}

void Tabletop::SetUp() {
    for (const auto* row : {&m_world.homeContainerEntities, &m_world.playStackContainerEntities}) {
        for (const ContainerHandle containerID : *row) {
            const Core::ContainerEntity& container = m_world.containerEntities[containerID];
            Slot& slot = SlotOf(container);
            slot.containerID = containerID;
            if (slot.lock) slot.lock->SetActive(container.containerState != Core::ContainerState::Active);
        }
    }
    for (uint16_t i = 0; i < m_world.cardEntities.Length(); ++i) CardOf({i});
    LayOutAll();
    m_isSetUp = true;
}

void Tabletop::Clear() {
    m_block.End();
    for (const CardViewEntity& view : m_viewWorld.cardViewEntities) {
        if (view.cardView) view.cardView->Owner().Destroy();
    }
    m_viewWorld.cardViewEntities.clear();
}

Card& Tabletop::CardOf(CardHandle cardID) {
    auto& views = m_viewWorld.cardViewEntities;
    if (views.size() <= cardID.index) views.resize(cardID.index + size_t{1});
    Engine::Handle<Card>& view = views[cardID.index].cardView;
    if (!view) {
        const Core::CardEntity& entity = m_world.cardEntities[cardID];
        Card& card = m_factory.Make(entity.cardType, m_world.cardMap.IdOf(cardID), *m_view.stock->stockCards);
        card.cardID = cardID;
        card.SetFacade(CardFacade::Ordered, entity.IsOrderedCard());
        card.ChangeState(CardState::Invisible);
        card.dragListener = this;
        view = card;
    }
    return *view;
}

Card& Tabletop::MakeCopy(CardHandle cardID, Engine::Object& parent) {
    const Core::CardEntity& entity = m_world.cardEntities[cardID];
    const Card& original = CardOf(cardID);
    Card& copy = m_factory.Make(entity.cardType, m_world.cardMap.IdOf(cardID), parent);
    copy.SetFacade(CardFacade::Ordered, entity.IsOrderedCard());
    copy.CopyCount(original);
    copy.ChangeState(original.State());
    copy.SetTouchable(false);
    return copy;
}

Slot& Tabletop::SlotOf(const Core::ContainerEntity& container) const {
    return container.containerType == ContainerType::Home ? m_view.HomeSlot(container.containerIdx)
                                                          : m_view.PlayStack(container.containerIdx);
}

// ---- Laying out

void Tabletop::LayOutAll() {
    for (uint16_t i = 0; i < m_world.containerEntities.Length(); ++i) LayOut({i});
}

void Tabletop::LayOut(ContainerHandle containerID) { LayOut(containerID, m_world.containerEntities[containerID].cardList); }

void Tabletop::LayOutCompleted(CardHandle categoryCardID, ContainerHandle homeID) {
    std::vector<CardHandle> cards;
    for (uint16_t i = 0; i < m_world.cardEntities.Length(); ++i) {
        const Core::CardEntity& card = m_world.cardEntities[i];
        if (card.categoryCardID == categoryCardID && card.containerID == homeID) cards.push_back({i});
    }
    std::ranges::sort(cards, {}, [this](CardHandle cardID) { return m_world.cardEntities[cardID].positionInContainer; });
    LayOut(homeID, cards);
}

void Tabletop::LayOut(ContainerHandle containerID, std::span<const CardHandle> cards) {
    const Core::ContainerEntity& container = m_world.containerEntities[containerID];
    // Cards in the player's hand are skipped, so the card below them counts as the top card.
    const auto lies = [this](CardHandle cardID) { return !CardOf(cardID).IsInHand(); };
    const int count = static_cast<int>(std::ranges::count_if(cards, lies));
    const auto comes = [&](CardHandle cardID) {
        const CardViewEntity& view = m_viewWorld.cardViewEntities[cardID.index];
        return !view.isLaid || view.containerID != containerID;
    };
    int position = 0;
    TravelGroup newcomers{.total = static_cast<int>(std::ranges::count_if(cards, comes))};
    TravelGroup others;
    for (const CardHandle cardID : cards | std::views::filter(lies)) {
        Card& card = CardOf(cardID);
        CardViewEntity& view = m_viewWorld.cardViewEntities[cardID.index];
        const Place place = PlaceIn(container, cardID, position++, count);
        if (view.isHeldBack) continue;
        view.restingState = place.there;
        UpdateTouchability(cardID);

        const bool staysThere = view.isLaid && view.containerID == containerID && view.position == place.position;
        const bool isNew = !m_isSetUp || (!view.isLaid && !card.IsVisible());
        const bool staysUnseen = !card.IsVisible() && SideOf(place.there) == CardSide::None;
        if (staysThere) {
            card.SetOrder(place.order);
            card.TurnTo(card.IsTravelling() ? place.onTheWay : place.there);
        } else if (isNew || staysUnseen) {
            card.PlaceOn(place.on, place.position, place.order);
            card.ChangeState(place.there);
        } else {
            TravelGroup& party = comes(cardID) ? newcomers : others;
            if (party.size == 0) party.front = place.position;
            Send(cardID, containerID, place, party);
            ++party.size;
        }
        view.containerID = containerID;
        view.position = place.position;
        view.isLaid = true;
    }
    ShowStock();
    ShowCounts();
}

static CardState Uncovered(CardState state) {
    return Core::HasFlag(state, CardState::Hidden) ? state : (state & CardState::Locked) | CardState::Above;
}

Tabletop::Place Tabletop::PlaceIn(const Core::ContainerEntity& container, CardHandle cardID, int position, int count) const {
    const CardState logical = m_world.cardEntities[cardID].logicalState;
    const CardState state = position == count - 1 || IsWaitingForCover(container, position) ? Uncovered(logical) : logical;
    const auto order = static_cast<uint16_t>(position + 1);
    switch (container.containerType) {
        case ContainerType::Stock:
            return {
                .on = *m_view.stock->stockCards, .order = order, .onTheWay = CardState::Hidden, .there = CardState::Stock};
        case ContainerType::Waste: {
            const int firstSeen = std::max(0, count - SeenWasteCards);
            const float x = -SpacingOf(m_look).wasteDistance * static_cast<float>(std::max(0, position - firstSeen));
            // The fourth card from the top is shown too. It can be seen until the third one has slid over it.
            return {.on = *m_view.stock->wasteCards,
                    .position = {x, 0},
                    .order = order,
                    .onTheWay = state,
                    .there = position < firstSeen - 1 ? CardState::Stock : state};
        }
        case ContainerType::PlayStack:
            return {.on = SlotOf(container).Owner(),
                    .position = {0, -OffsetInStack(position, count)},
                    .order = order,
                    .onTheWay = state,
                    .there = state};
        case ContainerType::Home:
            // Words disappear into their category card.
            return {.on = SlotOf(container).Owner(),
                    .order = order,
                    .onTheWay = CardState::Above,
                    .there = position == 0 ? CardState::Above : CardState::Invisible};
    }
    throw std::out_of_range("unknown container type");
}

Vector2 Tabletop::PositionOf(ContainerHandle containerID, int position) const {
    const Core::ContainerEntity& container = m_world.containerEntities[containerID];
    const Vector2 slot = SlotOf(container).Owner().WorldPosition();
    if (container.containerType != ContainerType::PlayStack) return slot;
    return slot - Vector2{0, OffsetInStack(position, static_cast<int>(container.cardList.size()))};
}

// On short screens, the cards of a high stack move closer together so that the booster buttons do not cover them.
float Tabletop::OffsetInStack(int position, int count) const {
    const float offset = CalculateCardOffsetY(position, count, m_look);
    const float highest = CalculateCardOffsetY(count - 1, count, m_look);
    const float room = std::max(0.0f, m_view.stackRoom - Card::Size.y);
    return highest > room ? offset * room / highest : offset;
}

// A card in the waste stays readable until the next card has landed on it.
bool Tabletop::IsWaitingForCover(const Core::ContainerEntity& container, int position) const {
    if (container.containerType != ContainerType::Waste) return false;
    const CardHandle nextID = container.cardList.at(static_cast<size_t>(position) + 1);
    const CardViewEntity& next = m_viewWorld.cardViewEntities[nextID.index];
    // A booster that comes back after an undo appears in its place, without a flight.
    const bool appears = !next.isLaid && !next.cardView->IsVisible();
    const bool isLaid = next.isLaid && next.containerID == Core::LogicWorld::WasteID;
    return m_isSetUp && !appears && (!isLaid || (IsTravelling(nextID) && !next.cardView->IsSliding()));
}

// ---- Travelling

void Tabletop::Send(CardHandle cardID, ContainerHandle targetID, const Place& place, const TravelGroup& party) {
    Card& card = CardOf(cardID);
    CardViewEntity& view = m_viewWorld.cardViewEntities[cardID.index];
    const ContainerHandle sourceID = view.containerID;
    const ContainerType source = m_world.containerEntities[sourceID].containerType;
    const ContainerType target = m_world.containerEntities[targetID].containerType;
    if (!card.IsVisible()) {
        // The card comes out of a pile: from the top of the stock, or from under a category card.
        if (source == ContainerType::Stock) card.PlaceOn(*m_view.stock->stockCards, m_view.stock->Top(), place.order);
        card.ChangeState(source == ContainerType::Stock ? CardState::Hidden : place.onTheWay);
    }
    const bool isInPlace = view.isLaid && sourceID == targetID && (!card.IsTravelling() || card.IsSliding());
    CardTravel travel;  // the default values are for a card that returns to its container
    if (isInPlace) {
        travel = TravelInPlace(party.size, m_look);
    } else if (sourceID != targetID) {
        travel = TravelBetween(source, target, party, place.position, m_look);
    }
    if (!isInPlace && !travel.gathering) {
        const float distance =
            Engine::Math::Distance(card.picture->WorldPosition(), place.on.WorldMatrix() * place.position);
        travel.seconds *= std::clamp(distance / UsualDistance, 0.5f, 1.2f);
    }
    view.isComing = sourceID != targetID || (view.isComing && card.IsTravelling());
    Engine::Tween way = card.TravelTo(place.on, place.position, place.order, travel);
    card.TurnTo(place.onTheWay);
    way.OnComplete([this, cardID, sourceID] { OnCardArrived(cardID, sourceID); });
    m_animations.Chain(ToAnimKey(cardID)).AppendRunning(way);
    if (target != ContainerType::Home) return;
    m_animations.In(AnimationOrder::MoveCardGroupToHome).Chain(ToAnimKey(targetID)).AppendRunning(way);
}

void Tabletop::OnCardArrived(CardHandle cardID, ContainerHandle sourceID) {
    CardViewEntity& view = m_viewWorld.cardViewEntities[cardID.index];
    view.isComing = false;
    const bool isCollected = m_world.containerEntities[view.containerID].containerType == ContainerType::Home &&
                             view.restingState == CardState::Invisible;
    if (isCollected) {
        view.cardView->PlayAndChangeState(CardState::Invisible, "Collect");
    } else {
        view.cardView->TurnTo(view.restingState);
    }
    if (view.containerID == Core::LogicWorld::WasteID) {
        LayOut(view.containerID);
    } else {
        ShowStock();
        ShowCounts();
    }
    m_viewWorld.cardViewSwapEventQueue.Add(CardViewEvent::OnAnimationEnded, {.cardID = cardID,
                                                                             .sourceContainerID = sourceID,
                                                                             .targetContainerID = view.containerID,
                                                                             .isActionSuccessful = true});
}

bool Tabletop::IsTravelling(CardHandle cardID) const {
    const auto& card = m_viewWorld.cardViewEntities[cardID.index].cardView;
    return card && card->IsTravelling();
}

bool Tabletop::IsMoving(ContainerHandle containerID) const {
    // In the waste, a drawn card counts as arrived even while it is still turning over.
    const bool canTurn = containerID != Core::LogicWorld::WasteID;
    return std::ranges::any_of(m_world.containerEntities[containerID].cardList, [&](CardHandle cardID) {
        const CardViewEntity& view = m_viewWorld.cardViewEntities[cardID.index];
        const Card& card = *view.cardView;
        return view.isHeldBack ||
               (!card.IsInHand() && ((canTurn && card.IsTurning()) || (view.isComing && card.IsTravelling())));
    });
}

void Tabletop::FinishMoving(ContainerHandle containerID) {
    for (const CardHandle cardID : m_world.containerEntities[containerID].cardList) CardOf(cardID).FinishTravel();
}

// ---- Cards that other systems move

void Tabletop::HoldBack(CardHandle cardID) {
    CardOf(cardID).SetTouchable(false);  // CardOf also creates the card's view if needed
    m_viewWorld.cardViewEntities[cardID.index].isHeldBack = true;
}

Engine::Tween Tabletop::SendTo(CardHandle cardID, Vector2 place, const CardTravel& travel) {
    m_viewWorld.cardViewEntities[cardID.index].isLaid = false;
    const auto order = static_cast<uint16_t>(m_world.cardEntities[cardID].positionInContainer + 1);
    return CardOf(cardID).TravelTo(m_view.Owner(), place, order, travel);
}

void Tabletop::Release(CardHandle cardID) {
    m_viewWorld.cardViewEntities[cardID.index].isHeldBack = false;
    const Core::CardEntity& card = m_world.cardEntities[cardID];
    if (card.logicalState == CardState::Invisible) {
        CardOf(cardID).ChangeState(CardState::Invisible);
    } else {
        LayOut(card.containerID);
    }
}

void Tabletop::ShowNewCardAt(CardHandle cardID, Vector2 place) {
    Card& card = CardOf(cardID);
    card.Owner().SetWorldPosition(place);
    card.ChangeState(CardState::Above);
    m_viewWorld.cardViewEntities[cardID.index].isLaid = false;
}

void Tabletop::Deal(CardHandle cardID, Vector2 from, const CardTravel& travel) {
    m_isDealing = true;
    Card& card = CardOf(cardID);
    card.ChangeState(CardState::Hidden);
    Engine::Tween way = card.TravelFrom(from, travel);
    way.OnComplete([this, cardID] {
        CardOf(cardID).TurnTo(m_viewWorld.cardViewEntities[cardID.index].restingState);
        ShowStock();
        // If the window changed its size during the deal, covered cards of the waste still show their whole faces.
        if (!m_isDealing) LayOut(Core::LogicWorld::WasteID);
    });
    // The chain starts the flight with the level's first update, when the loading screen no longer covers the board.
    m_animations.Chain(ToAnimKey(cardID)).AppendSequence(way);
    BlockWhile([way] { return way.IsAlive(); });
    ShowStock();
}

void Tabletop::DealTogether(std::span<const CardHandle> cards, Vector2 from) {
    constexpr float speedOfFirst = 40;
    if (cards.empty()) return;
    const float seconds = Engine::Math::Distance(from, CardOf(cards.front()).Owner().WorldPosition()) / speedOfFirst;
    for (const CardHandle cardID : cards) Deal(cardID, from, {.seconds = seconds, .ease = Engine::Ease::Linear});
}

std::vector<CardHandle> Tabletop::FindRemovedCards() const {
    std::vector<CardHandle> gone;
    for (uint16_t i = 0; i < m_viewWorld.cardViewEntities.size(); ++i) {
        const CardViewEntity& view = m_viewWorld.cardViewEntities[i];
        const bool isGone = m_world.cardEntities[i].logicalState == CardState::Invisible;
        // `isLaid` is false for a card that the player has just dropped. It must not be hidden yet: its own animation
        // starts when the result of the move is processed.
        const bool isBusy = view.isHeldBack || !view.isLaid || view.cardView->IsTravelling() || view.cardView->IsInHand();
        const bool isLeaving = view.cardView->State() == CardState::Invisible;
        if (isGone && !isBusy && !isLeaving) gone.push_back({i});
    }
    return gone;
}

// ---- Player input

void Tabletop::SetTouchable(bool isTouchable) {
    m_isTouchable = isTouchable;
    for (uint16_t i = 0; i < m_viewWorld.cardViewEntities.size(); ++i) UpdateTouchability({i});
}

void Tabletop::Guide(std::optional<Guidance> guidance) {
    m_guidance = guidance;
    SetTouchable(m_isTouchable);
    const auto canTake = [&](ContainerHandle containerID) { return !guidance || containerID == guidance->target; };
    for (const auto* row : {&m_world.homeContainerEntities, &m_world.playStackContainerEntities}) {
        for (const ContainerHandle containerID : *row) {
            SlotOf(m_world.containerEntities[containerID])
                .Owner()
                .Get<Engine::BoxCollider>()
                ->SetEnabled(canTake(containerID));
        }
    }
    m_view.stock->pile->SetInteractable(!guidance || guidance->source == Core::LogicWorld::StockID);
}

void Tabletop::UpdateTouchability(CardHandle cardID) {
    const Core::CardEntity& card = m_world.cardEntities[cardID];
    const bool isSource = !m_guidance || card.containerID == m_guidance->source;
    const bool isTarget = !m_guidance || card.containerID == m_guidance->target;
    CardOf(cardID).isDraggable = card.HasFlag(CardState::Available) && isSource;
    // A card that flies to the stock or leaves the board must not block touches on other cards.
    const bool isThere = card.containerType != ContainerType::Stock && card.logicalState != CardState::Invisible;
    CardOf(cardID).SetTouchable(m_isTouchable && isThere && (isSource || isTarget));
}

void Tabletop::OnBeginDrag(Card& card, bool isDragging) {
    if (!CanTakeFrom(m_world.cardEntities[card.cardID].containerID)) return;
    m_viewWorld.cardViewSwapEventQueue.Add(CardViewEvent::OnBeginDrag,
                                           {.cardID = card.cardID, .isActionSuccessful = isDragging});
}

void Tabletop::OnDrag(Card& card, Vector2 place) {
    m_viewWorld.cardViewSwapEventQueue.Add(CardViewEvent::OnDrag,
                                           {.cardID = card.cardID, .isActionSuccessful = true, .position = place});
}

void Tabletop::OnEndDrag(Card& card, bool isDropped) {
    m_viewWorld.cardViewSwapEventQueue.Add(CardViewEvent::OnEndDrag,
                                           {.cardID = card.cardID, .isActionSuccessful = isDropped});
}

// ---- Counters

void Tabletop::ShowStock() {
    using enum StockContainer::Restore;
    StockContainer& container = *m_view.stock;
    const auto travels = [](const CardViewEntity& view) { return view.cardView && view.cardView->IsTravelling(); };
    m_isDealing = m_isDealing && std::ranges::any_of(m_viewWorld.cardViewEntities, travels);
    // The classic board deals from a full pile, and shows what is left of it afterwards.
    if (m_isDealing && m_look == Look::Classic) return container.Show(FullPile, NotNeeded, false);

    const auto& stock = m_world.containerEntities[Core::LogicWorld::StockID].cardList;
    const auto coming =
        static_cast<int>(std::ranges::count_if(stock, [this](CardHandle cardID) { return IsTravelling(cardID); }));
    m_stockArrivals = coming > 0 ? std::max(m_stockArrivals, coming) : 0;
    // The cards are counted when all have arrived, except for a single card that comes back after an undo.
    const bool isFilling = m_stockArrivals > 1;
    const int cards = (isFilling ? m_stockArrivals : static_cast<int>(stock.size())) - coming;
    const bool canRestore = !m_world.containerEntities[Core::LogicWorld::WasteID].IsEmpty();
    const auto restore = !stock.empty() ? NotNeeded : canRestore ? Possible : Impossible;
    container.Show(cards, isFilling && m_look == Look::Classic ? Returning : restore, !isFilling);
}

void Tabletop::ShowCounts() {
    for (uint16_t i = 0; i < m_world.cardEntities.Length(); ++i) {
        const Core::CardEntity& card = m_world.cardEntities[i];
        if (!card.IsCategoryCard()) continue;
        const int count = CountOf({i});
        const bool isShown = m_look == Look::Classic || card.containerType != ContainerType::Home || count > 0;
        CardOf({i}).SetCount(count, card.wordsRequired, isShown);
    }
}

// On a home slot, counts the words that have arrived. On a play stack, counts the words directly below the category
// card.
int Tabletop::CountOf(CardHandle categoryCardID) const {
    const Core::CardEntity& category = m_world.cardEntities[categoryCardID];
    if (category.containerType == ContainerType::Home) {
        int count = 0;
        for (uint16_t i = 0; i < m_viewWorld.cardViewEntities.size(); ++i) {
            const bool isItsWord = m_world.cardEntities[i].categoryCardID == categoryCardID && i != categoryCardID.index;
            if (isItsWord && m_world.cardEntities[i].containerID == category.containerID && !IsTravelling({i})) ++count;
        }
        return count;
    }
    if (category.containerType != ContainerType::PlayStack) return 0;
    const auto& list = m_world.containerEntities[category.containerID].cardList;
    int count = 0;
    for (int i = category.positionInContainer - 1; i >= 0; --i, ++count) {
        const Core::CardEntity& card = m_world.cardEntities[list[static_cast<size_t>(i)]];
        if (card.categoryCardID != categoryCardID || !card.HasFlag(CardState::Available)) break;
    }
    return count;
}

}
