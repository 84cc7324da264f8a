/*
 * Builds a level's containers and cards, then carries out the card requests found in the event
 * queue. A placement is first checked against the rules; after that, handles move between the
 * cardList vectors of the containers, and the flags and positions of the cards are rewritten.
 * Outcomes go back into the same queue as events, and a completed home slot is cleared through
 * such an event. For a card in a list, positionInContainer must equal its index there, because
 * moving a card uses it as an index. Cards that leave play become Invisible but stay in m_cards.
 */
#include "Game/Core/Systems/CardLogicSystem.h"

#include "Game/Core/Rules/CardPlacementHelper.h"

namespace Game::Core::inline Systems {

using enum CardState;

// The system holds references only, so the world and the context must outlive it.
CardLogicSystem::CardLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext)
    : m_world(logicWorld), m_cards(logicWorld.cardEntities), m_containers(logicWorld.containerEntities),
      m_logicContext(logicContext) {}

// Containers come first, because InitializeCards looks up a container for each card and puts a
// card without one in no list.
void CardLogicSystem::Initialize() {
    InitializeContainers();
    InitializeCards();
}

// The meaning of source and target depends on the event: OnStock goes from stock to waste,
// OnRestoreStockRequest from waste to stock. The default branch also skips the result events that
// this system adds itself, such as OnCardPlaced.
void CardLogicSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        switch (event) {
            case CardEvent::OnCardPlaceRequest:
                HandleCardPlacement(payload);
                break;
            case CardEvent::OnCategoryCompleted:
                HandleCategoryCompleted(payload.sourceContainerID);
                break;
            case CardEvent::OnStock:
                HandleStock(payload.sourceContainerID, payload.targetContainerID);
                break;
            case CardEvent::OnRestoreStockRequest:
                HandleRestoreStock(payload.sourceContainerID, payload.targetContainerID);
                break;
            case CardEvent::OnActivateJokerRequest:
                HandleActivateJokerRequest(payload.targetContainerID);
                break;
            default:
                break;
        }
    }
}

// ---- Building the level

void CardLogicSystem::InitializeContainers() {
    const Levels::LevelDto& level = *m_logicContext.levelData;
    CreateContainer(ContainerType::Stock, ContainerState::Active, 0);
    CreateContainer(ContainerType::Waste, ContainerState::Active, 0);
    for (int i = 0; i < level.gameplay.slotsDefault; ++i) {
        CreateContainer(ContainerType::Home, ContainerState::Active, i);
    }
    // Rewarded slots continue the numbering of the default ones, so that FindContainer can tell
    // them apart. With 3 default and 2 rewarded slots, the rewarded ones get the indices 3 and 4.
    for (int i = 0; i < level.gameplay.slotsRewarded; ++i) {
        CreateContainer(ContainerType::Home, ContainerState::LockedByRewardedAds, level.gameplay.slotsDefault + i);
    }
    for (size_t i = 0; i < level.layout.playStacksSize.size(); ++i) {
        CreateContainer(ContainerType::PlayStack, ContainerState::Active, static_cast<int>(i));
    }
}

// Handles are appended to the world's lists in creation order, so home slots that are open from
// the start come before the locked ones. The index must fit into 8 bits.
void CardLogicSystem::CreateContainer(ContainerType containerType, ContainerState containerState, int containerIdx) {
    ContainerEntity container{.containerState = containerState,
                              .containerType = containerType,
                              .containerIdx = static_cast<uint8_t>(containerIdx)};
    // Room for as many cards as m_cards has capacity for, so that moving cards during play does
    // not reallocate the list.
    container.cardList.reserve(m_cards.Capacity());
    const ContainerHandle containerID = m_containers.Add(std::move(container));
    if (containerType == ContainerType::PlayStack) {
        m_world.playStackContainerEntities.push_back(containerID);
    } else if (containerType == ContainerType::Home) {
        m_world.homeContainerEntities.push_back(containerID);
    }
}

void CardLogicSystem::InitializeCards() {
    const Levels::LevelLayout& layout = m_logicContext.levelData->layout;
    for (const Levels::CardDto& dto : layout.allCards) {
        const CardHandle cardID = m_cards.Add({.puzzleID = static_cast<uint16_t>(dto.puzzleId),
                                               .order = static_cast<uint16_t>(dto.order),
                                               .wordsRequired = static_cast<uint16_t>(dto.wordsRequired),
                                               .positionInContainer = static_cast<uint16_t>(dto.positionInContainer),
                                               .logicalState = dto.logicalState,
                                               .cardType = dto.cardType,
                                               .containerType = dto.containerType});
        // The card is registered before its category is looked up below, so a card that names
        // itself as its category is found. The lookup sees only cards added so far, which means
        // that a category must come before its words in allCards.
        m_world.cardMap.Add(cardID, dto.cardID);
        const auto containerID = m_world.FindContainer(dto.containerType, dto.containerIdx);
        if (!containerID) {
            continue;
        }
        CardEntity& card = m_cards[cardID];
        card.containerID = *containerID;
        // An invisible card knows its container but takes no place in the list, so it does not
        // count as a card on the stack.
        if (card.logicalState != Invisible) {
            auto& list = m_containers[*containerID].cardList;
            const auto isBelow = [this](uint16_t position, CardHandle other) {
                return position < m_cards[other].positionInContainer;
            };
            // Keeps the list sorted from bottom to top, whatever the order in the level data.
            // upper_bound puts a card with an equal position after the earlier one.
            list.insert(std::upper_bound(list.begin(), list.end(), card.positionInContainer, isBelow), cardID);
        }
        if (card.IsJoker()) {
            m_world.jokerEntities.push_back(cardID);
        } else if (!card.IsMagnet() && !card.IsHammer()) {
            // A card of an unknown category becomes its own category, so that it matches no other card.
            card.categoryCardID = m_world.cardMap.Find(dto.categoryID).value_or(cardID);
        }
    }
    // Level data may skip positions, so the cards are numbered again without gaps.
    for (const ContainerEntity& container : m_containers) {
        // This has to wait until the lists are complete, because the sorted insertion above
        // compares the positions from the level data. Positions 0, 2, 5 become 0, 1, 2.
        for (size_t i = 0; i < container.cardList.size(); ++i) {
            m_cards[container.cardList[i]].positionInContainer = static_cast<uint16_t>(i);
        }
    }
    // The whole words of puzzles are in no container until their halves are joined.
    for (size_t i = 0; i < layout.puzzleCards.size(); ++i) {
        const Levels::CardDto& dto = layout.puzzleCards[i];
        // A word that is already among the level's cards keeps its existing entity.
        // JoinPuzzleHalves finds the whole word through cardMap and sets its container, category
        // and final position.
        if (!m_world.cardMap.Find(dto.cardID)) {
            const CardHandle cardID = m_cards.Add({.positionInContainer = static_cast<uint16_t>(i),
                                                   .logicalState = dto.logicalState,
                                                   .cardType = CardType::Word});
            m_world.cardMap.Add(cardID, dto.cardID);
        }
    }
}

// ---- Placing cards

void CardLogicSystem::HandleCardPlacement(const CardEventData& request) {
    // Checks the request, moves the cards and reports the outcome. OnCardPlaced is sent for
    // refused moves too, with isActionSuccessful telling the two apart. Magnet and hammer cards
    // get no answer here.
    const CardEntity& card = m_cards[request.cardID];
    if (card.IsMagnet() || card.IsHammer()) {
        return;
    }
    const ContainerHandle targetID = request.targetContainerID;
    const ContainerEntity& target = m_containers[targetID];
    CardEventData result{.cardID = request.cardID,
                         .sourceContainerID = request.sourceContainerID,
                         .targetContainerID = targetID,
                         .isPrimaryMoveAction = request.isPrimaryMoveAction};
    // A card dropped on its own container is not moved. This also guarantees that source and
    // target are different lists in UpdateContainerEntities, which appends to one while iterating
    // over the other.
    if (card.containerID != targetID) {
        // Must be read before the move: it is the index that the first arriving card will get, and
        // the check for a completion in one move depends on it.
        result.targetPosition = static_cast<uint16_t>(target.cardList.size());
        if (target.containerType == ContainerType::Home) {
            result.isActionSuccessful = TryPlaceToHome(request.cardID, targetID);
        } else if (target.containerType == ContainerType::PlayStack) {
            const Placement placement = TryPlaceToPlayStack(request.cardID, targetID);
            result.isActionSuccessful = placement != Placement::Refused;
            if (placement == Placement::PlacedOnItsOtherHalf) {
                JoinPuzzleHalves(targetID, result);
            }
        }
    }
    m_world.cardSwapEventQueue.Add(CardEvent::OnCardPlaced, result);

    // The bottom card of a home slot says how many words the category needs. The slot is not
    // cleared here but when OnCategoryCompleted is handled, after OnCardPlaced has been queued. A
    // targetPosition below 2 means that the slot held at most one card before this move, so a
    // category card followed by all its words at once counts as one move, while a slot that
    // already held two cards does not.
    if (result.isActionSuccessful && target.containerType == ContainerType::Home && !target.IsEmpty() &&
        target.PlacedCardsCountAtHome() >= m_cards[target.cardList.front()].wordsRequired) {
        const CardHandle categoryCardID = target.cardList.front();
        m_world.cardSwapEventQueue.Add(CardEvent::OnCategoryCompleted,
                                       {.cardID = categoryCardID,
                                        .sourceContainerID = m_cards[categoryCardID].containerID,
                                        .targetContainerID = targetID,
                                        .isActionSuccessful = true,
                                        .isCompletedInOneMove = result.targetPosition < 2});
    }
}

// Jokers skip the placement rules and are refused only by a locked top card. They take their own
// path because they block the cards under them instead of joining the run.
CardLogicSystem::Placement CardLogicSystem::TryPlaceToPlayStack(CardHandle cardID, ContainerHandle targetID) {
    const CardEntity& card = m_cards[cardID];
    const auto& targetList = m_containers[targetID].cardList;
    if (!card.HasFlag(Available)) {
        return Placement::Refused;
    }
    if (card.IsJoker()) {
        if (!targetList.empty() && m_cards[targetList.back()].HasFlag(Locked)) {
            return Placement::Refused;
        }
        UpdateContainerEntitiesIfJoker(cardID, targetID);
        return Placement::Placed;
    }
    if (targetList.empty()) {
        UpdateContainerEntities(cardID, targetID);
        return Placement::Placed;
    }
    CardEntity& top = m_cards[targetList.back()];
    if (!CardPlacementHelper::EvaluatePlayStackPlacement(card, top).IsValidPlacement()) {
        return Placement::Refused;
    }
    // Relies on the check above: a puzzle card accepted on anything but a joker is taken to lie on
    // its other half.
    const bool meetsOtherHalf = card.IsPuzzleCard() && !top.IsJoker();
    UpdateContainerEntities(cardID, targetID);
    // The former top card is now covered. An ordinary card stays Available, so it can be lifted
    // together with the cards on it. A joker loses Available and can no longer be moved by itself.
    top.logicalState = top.IsJoker() ? PlayStack | Under : Available | Under | PlayStack;
    return meetsOtherHalf ? Placement::PlacedOnItsOtherHalf : Placement::Placed;
}

// All checks come before the first change, so a refused placement leaves both containers as they
// were.
bool CardLogicSystem::TryPlaceToHome(CardHandle cardID, ContainerHandle targetID) {
    const CardEntity& card = m_cards[cardID];
    const ContainerEntity& target = m_containers[targetID];
    if (card.IsJoker() || !card.HasFlag(Available) || !CardPlacementHelper::CanConsiderHomePlacement(card)) {
        return false;
    }
    const ContainerEntity& source = m_containers[card.containerID];
    if (!CardPlacementHelper::EvaluateHomePlacement(card, target, source, m_cards).IsValidPlacement()) {
        return false;
    }
    if (!target.IsEmpty()) {
        // The old top has to be marked before the move, while it is still the last card in the
        // list.
        m_cards[target.cardList.back()].logicalState = HomeCategory | Under;
        UpdateContainerEntities(cardID, targetID);
    } else {
        UpdateContainerEntities(cardID, targetID);
        // With several cards entering an empty slot, the first one becomes the bottom card.
        // UpdateContainerEntities gives it no HomeCategory flag, because the slot is still empty
        // at that moment, so it is added here. A single card stays uncovered and keeps its state.
        if (target.cardList.size() > 1) {
            m_cards[target.cardList.front()].logicalState = HomeCategory | Under;
        }
    }
    return true;
}

// Moves a card and all cards on top of it.
void CardLogicSystem::UpdateContainerEntities(CardHandle cardID, ContainerHandle targetID) {
    ContainerEntity& source = m_containers[m_cards[cardID].containerID];
    ContainerEntity& target = m_containers[targetID];
    const bool isTargetHome = target.containerType == ContainerType::Home;

    const int position = m_cards[cardID].positionInContainer;
    // Removing a joker shifts the run down by one: a card at position 3 on a joker at 2 now starts
    // at 2. A changed position is therefore the sign that the cards under the joker must be
    // released.
    const int start = UncoverCardBelow(source, position);
    if (start != position) {
        UpdateCardEntitiesForJoker(source, start);
    }
    // Taken only after UncoverCardBelow, whose erase would invalidate an earlier iterator.
    const auto run = source.cardList.begin() + start;
    if (isTargetHome) {
        // Cards enter a home slot one by one, starting with the top card. So a category card on top ends up at the
        // bottom.
        std::reverse(run, source.cardList.end());
    }
    // For a lifted run A, B, C with C on top, a play stack receives A, B, C and ends with C
    // uncovered. A home slot receives C, B, A and ends with A uncovered.
    for (auto moved = run; moved != source.cardList.end(); ++moved) {
        CardEntity& card = m_cards[*moved];
        const bool isLast = moved + 1 == source.cardList.end();
        // Only the lock survives the move; the other flags are rebuilt for the new place.
        CardState state = card.logicalState & Locked;
        state |= isLast ? Above : Under;
        if (isTargetHome) {
            if (card.IsCategoryCard() && target.cardList.size() > 1) {
                state |= HomeCategory;
            }
        } else {
            if (!isLast) {
                state |= PlayStack;
            }
            // Cards in a home slot do not get Available, so the placement checks refuse to move
            // them out again.
            if (!card.HasFlag(Locked)) {
                state |= Available;
            }
        }
        card.logicalState = state;
        card.positionInContainer = static_cast<uint16_t>(target.cardList.size());
        card.containerType = target.containerType;
        card.containerID = targetID;
        target.cardList.push_back(*moved);
    }
    // The entities already point to the target, so only the handles are removed. The cards left in
    // the source lie below the run and keep their positions.
    source.cardList.erase(run, source.cardList.end());
}

// Turns up the card below `position`, because the card at `position` is about to be lifted. If the card below is a
// joker, it is used up and removed. Returns the new position of the lifted card.
int CardLogicSystem::UncoverCardBelow(ContainerEntity& source, int position) {
    if (position == 0) {
        return position;
    }
    CardEntity& below = m_cards[source.cardList[position - 1]];
    if (!below.IsJoker()) {
        // The whole state is replaced, which also drops Hidden, so a face-down card turns face up.
        // A locked card is uncovered but does not become Available.
        below.logicalState = below.HasFlag(Locked) ? Locked | Above : Available | Above;
        return position;
    }
    // An Invisible joker can be picked up again by GetOrCreateJokerID.
    below.logicalState = Invisible;
    source.cardList.erase(source.cardList.begin() + position - 1);
    return position - 1;
}

// Makes cards movable again when the joker on them is gone: the card directly below `position`, and the face-up cards
// below that card, down to the next joker.
void CardLogicSystem::UpdateCardEntitiesForJoker(const ContainerEntity& container, int position) {
    // For a stack with a hidden card, then A, then B, and position 3, B becomes the uncovered
    // card, A becomes movable as part of a run, and the hidden card ends the walk. The card
    // directly below the position is exempt from that stop, because it has to be turned up even if
    // it was hidden.
    for (int i = position - 1; i >= 0; --i) {
        CardEntity& card = m_cards[container.cardList[i]];
        const bool isTop = i == position - 1;
        if (!isTop && (card.HasFlag(Hidden) || card.IsJoker())) {
            return;
        }
        if (card.HasFlag(Locked)) {
            card.logicalState = Locked | Above;
        } else {
            card.logicalState = isTop ? Available | Above : Available | Under | PlayStack;
        }
        if (card.IsJoker()) {
            return;
        }
    }
}

// Moves a single joker. The cards it blocked are released first, and a second joker directly
// beneath it is used up by UncoverCardBelow, just as under an ordinary card.
void CardLogicSystem::UpdateContainerEntitiesIfJoker(CardHandle jokerID, ContainerHandle targetID) {
    ContainerEntity& source = m_containers[m_cards[jokerID].containerID];
    const int position = UncoverCardBelow(source, m_cards[jokerID].positionInContainer);
    UpdateCardEntitiesForJoker(source, position);
    source.cardList.erase(source.cardList.begin() + position);
    // Erasing from the list may shift cards, so position and index are brought back in line.
    for (size_t i = 0; i < source.cardList.size(); ++i) {
        m_cards[source.cardList[i]].positionInContainer = static_cast<uint16_t>(i);
    }
    CoverWithJoker(jokerID, targetID);
}

// Puts the joker on top of a play stack and blocks the face-up cards under it by taking away
// Available. Hidden cards stay untouched and locks are kept. The joker must not be in a list any
// more: this method does not remove it from its previous container.
void CardLogicSystem::CoverWithJoker(CardHandle jokerID, ContainerHandle targetID) {
    ContainerEntity& target = m_containers[targetID];
    for (CardHandle coveredID : target.cardList) {
        CardEntity& covered = m_cards[coveredID];
        if (!covered.HasFlag(Hidden)) {
            covered.logicalState = PlayStack | Under | (covered.logicalState & Locked);
        }
    }
    CardEntity& joker = m_cards[jokerID];
    joker.logicalState = Available | Above;
    joker.containerType = ContainerType::PlayStack;
    joker.containerID = targetID;
    joker.positionInContainer = static_cast<uint16_t>(target.cardList.size());
    target.cardList.push_back(jokerID);
}

// Replaces the two puzzle halves on top of the stack with the whole word.
void CardLogicSystem::JoinPuzzleHalves(ContainerHandle playStackID, CardEventData& result) {
    // Needs at least two cards, which holds because the caller has just placed one on a non-empty
    // stack. part1 is the arriving half, part2 the one it landed on.
    auto& list = m_containers[playStackID].cardList;
    const CardHandle part1ID = list[list.size() - 1];
    const CardHandle part2ID = list[list.size() - 2];
    CardEntity& part1 = m_cards[part1ID];
    const Levels::CardDto* dto = m_logicContext.levelData->layout.FindPuzzleCard(part1.puzzleID);
    const auto wholeID = dto ? m_world.cardMap.Find(dto->cardID) : std::nullopt;
    // If the level has no whole word for this puzzle, both halves stay on the stack and the result
    // describes an ordinary placement.
    if (!wholeID) {
        return;
    }
    part1.logicalState = Invisible;
    m_cards[part2ID].logicalState = Invisible;
    list.resize(list.size() - 2);

    CardEntity& whole = m_cards[*wholeID];
    whole.categoryCardID = part1.categoryCardID;
    whole.containerID = part1.containerID;
    whole.containerType = part1.containerType;
    whole.logicalState = Available | Above;
    whole.cardType = CardType::Word;
    whole.order = static_cast<uint16_t>(dto->order);
    // The word takes the place of the lower half: in a stack of three whose upper two cards are
    // the halves, it gets position 1.
    whole.positionInContainer = static_cast<uint16_t>(list.size());
    list.push_back(*wholeID);

    // OnCardPlaced now reports the word instead of the half that was moved, and names both halves
    // separately.
    result.cardID = *wholeID;
    result.puzzlePart1CardID = part1ID;
    result.puzzlePart2CardID = part2ID;
    result.activatedCardType = ActivatedCardType::Puzzle;
}

// ---- Stock, completed categories, jokers

void CardLogicSystem::HandleStock(ContainerHandle stockID, ContainerHandle wasteID) {
    // Deals one card from the end of the stock list. An empty stock changes nothing, and no result
    // event is sent in either case.
    auto& stockList = m_containers[stockID].cardList;
    auto& wasteList = m_containers[wasteID].cardList;
    if (stockList.empty()) {
        return;
    }
    const CardHandle cardID = stockList.back();
    CardEntity& card = m_cards[cardID];
    card.logicalState = Available | Above;
    card.positionInContainer = static_cast<uint16_t>(wasteList.size());
    card.containerType = ContainerType::Waste;
    card.containerID = wasteID;
    // Has to run before the push, while back() is still the old top. Without Available that card
    // cannot be played until it is uncovered again.
    if (!wasteList.empty()) {
        m_cards[wasteList.back()].logicalState = Stock | Under;
    }
    wasteList.push_back(cardID);
    stockList.pop_back();
}

void CardLogicSystem::HandleRestoreStock(ContainerHandle wasteID, ContainerHandle stockID) {
    auto& wasteList = m_containers[wasteID].cardList;
    auto& stockList = m_containers[stockID].cardList;
    const bool hasCards = !wasteList.empty();
    // Taking cards from the top of the waste reverses them, which restores the dealing order. If
    // A, B, C were dealt, the waste ends with C; the stock then receives C, B, A, and A is dealt
    // first again.
    for (; !wasteList.empty(); wasteList.pop_back()) {
        CardEntity& card = m_cards[wasteList.back()];
        card.logicalState = Stock;
        card.positionInContainer = static_cast<uint16_t>(stockList.size());
        card.containerType = ContainerType::Stock;
        card.containerID = stockID;
        stockList.push_back(wasteList.back());
    }
    // Sent for an empty waste as well, but then marked as unsuccessful.
    m_world.cardSwapEventQueue.Add(CardEvent::OnStockRestored, {.sourceContainerID = wasteID,
                                                                .targetContainerID = stockID,
                                                                .isActionSuccessful = hasCards,
                                                                .isPrimaryMoveAction = true});
}

// Empties the slot so that it can take another category. The cards keep their entities and only
// become Invisible.
void CardLogicSystem::HandleCategoryCompleted(ContainerHandle slotID) {
    auto& list = m_containers[slotID].cardList;
    for (CardHandle cardID : list) {
        m_cards[cardID].logicalState = Invisible;
    }
    list.clear();
}

// Adds a joker that was in no list, so unlike a moved joker it has no source to update. The target
// must be a play stack, because CoverWithJoker records that container type.
void CardLogicSystem::HandleActivateJokerRequest(ContainerHandle targetID) {
    const CardHandle jokerID = GetOrCreateJokerID();
    CoverWithJoker(jokerID, targetID);
    m_world.cardSwapEventQueue.Add(CardEvent::OnJokerActivated, {.cardID = jokerID,
                                                                 .sourceContainerID = targetID,
                                                                 .targetContainerID = targetID,
                                                                 .isActionSuccessful = true,
                                                                 .isPrimaryMoveAction = true});
}

// Prefers a joker that has left play over a new entity, so repeated use does not keep enlarging
// m_cards.
CardHandle CardLogicSystem::GetOrCreateJokerID() {
    for (uint16_t i = 0; i < m_cards.Length(); ++i) {
        if (m_cards[i].IsJoker() && m_cards[i].logicalState == Invisible) {
            return {i};
        }
    }
    const CardHandle jokerID = m_cards.Add({.cardType = CardType::Joker});
    // The entity index makes the key unique among the jokers created here.
    m_world.cardMap.Add(jokerID, std::string(LogicWorld::JokerID) + std::to_string(jokerID.index));
    m_world.jokerEntities.push_back(jokerID);
    return jokerID;
}

}
