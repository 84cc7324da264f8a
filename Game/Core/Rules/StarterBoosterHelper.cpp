/*
 * Decides where a magnet or a hammer may be dropped, and finds the cards, lockers and keys that
 * are involved. For a magnet, the container and its top card are checked first; then a base card
 * is chosen, the order of the wanted card is derived from it, and the search areas are tried one
 * after another until a card fits. Separate searches pair lockers with keys by colour, and puzzle
 * halves by their ID. The world is only read and results are handles, so an answer describes the
 * board at the time of the call and must be found again after a move.
 */
#include "Game/Core/Rules/StarterBoosterHelper.h"

#include <algorithm>

#include "Game/Core/Rules/ContainerCardStateHelper.h"

namespace Game::Core::inline Rules::StarterBoosterHelper {

using enum CardState;

static bool IsBooster(const CardEntity& card) { return card.IsMagnet() || card.IsHammer(); }

// ---- Where a booster may be dropped

MagnetPlacement CanPlaceMagnet(const LogicWorld& world, const CardEntity& magnet, const ContainerEntity& target,
                               const MagnetSearchSequence* searchSequence) {
    // An empty container has no base card, and `back()` below needs at least one card.
    if (!magnet.HasFlag(Available) || target.containerState != ContainerState::Active || target.IsEmpty()) {
        return {};
    }
    if (target.containerType == ContainerType::PlayStack) {
        const CardHandle topID = target.cardList.back();
        const CardEntity& top = world.cardEntities[topID];
        if (top.IsJoker() || top.HasFlag(Hidden)) {
            return {};
        }
        // This has to come before the test for Locked, which would refuse a locked card with an
        // active locker. Here the magnet needs a key of the locker's colour instead of a card, so
        // `targetCardID` stays empty although the drop is allowed.
        if (IsActiveLockerCard(topID, world.lockerEntities)) {
            return {.isAllowed = FindDirectLockerInteraction(world, topID).has_value()};
        }
        // A category card is refused on a play stack only. In a home slot it is a valid base,
        // because its words go on top of it.
        if (top.IsCategoryCard() || top.HasFlag(Locked)) {
            return {};
        }
    } else if (target.containerType != ContainerType::Home) {
        return {};
    }
    const auto targetCardID = FindMagnetTarget(world, target, searchSequence).targetCardID;
    return {.isAllowed = targetCardID.has_value(), .targetCardID = targetCardID};
}

// Unlike the magnet, the hammer needs no matching card or key, and it may be dropped on a category
// card. A locked top card is accepted only if its own locker is still active.
bool CanPlaceHammer(const LogicWorld& world, const CardEntity& hammer, const ContainerEntity& target) {
    if (!hammer.HasFlag(Available) || target.containerState != ContainerState::Active || target.IsEmpty() ||
        target.containerType != ContainerType::PlayStack) {
        return false;
    }
    const CardHandle topID = target.cardList.back();
    const CardEntity& top = world.cardEntities[topID];
    return !top.IsJoker() && !top.HasFlag(Hidden) &&
           (!top.HasFlag(Locked) || IsActiveLockerCard(topID, world.lockerEntities));
}

// ---- Finding the card for the magnet

static std::optional<CardHandle> FindBaseCard(const LogicWorld& world, const ContainerEntity& container) {
    // Searches from the top down and skips boosters, so a magnet or hammer that lies in the
    // container is not taken for the base. The result is empty if there is nothing else.
    const auto cards = container.cardList.rbegin();
    const auto base = std::find_if(cards, container.cardList.rend(),
                                   [&world](CardHandle cardID) { return !IsBooster(world.cardEntities[cardID]); });
    return base == container.cardList.rend() ? std::nullopt : std::optional(*base);
}

// A category card does not tell whether its words are ordered, so the cards of the category are
// searched for one that is.
static bool BelongsToOrderedCategory(const LogicWorld& world, const CardEntity& base) {
    return std::ranges::any_of(world.cardEntities, [&base](const CardEntity& card) {
        return card.categoryCardID == base.categoryCardID && card.IsOrderedCard();
    });
}

// Follows the placement rules: orders rise in a home slot and fall on a play stack. On a word with
// order 3, the magnet needs 4 at home, but 2 on a play stack. For order 1 on a play stack the
// result is 0, which IsValidMagnetTarget takes as the category card.
static int ComputeRequiredMagnetOrder(const LogicWorld& world, const CardEntity& base, ContainerType containerType) {
    const bool isAtHome = containerType == ContainerType::Home;
    if (base.IsOrderedCard() && !base.IsPuzzleCard()) {
        return isAtHome ? base.order + 1 : base.order - 1;
    }
    // The first word on the category card of an ordered category must be number 1.
    if (base.IsCategoryCard() && isAtHome && BelongsToOrderedCategory(world, base)) {
        return 1;
    }
    // Puzzle halves end up here even if they are ordered, because they need their other half and
    // not the next number.
    return MagnetSearch::AnyOrder;
}

// Callers must exclude the base card where it can turn up, since it may pass these tests itself.
static bool IsValidMagnetTarget(const CardEntity& base, const CardEntity& card, int requiredOrder) {
    if (card.IsJoker() || IsBooster(card) || card.HasFlag(Locked) || card.categoryCardID != base.categoryCardID) {
        return false;
    }
    if (requiredOrder != MagnetSearch::AnyOrder) {
        return requiredOrder == 0 ? card.IsCategoryCard() : card.order == requiredOrder;
    }
    if (base.IsPuzzleCard()) {
        return card.puzzleID == base.puzzleID;
    }
    // On a category card, a puzzle half is not a valid target. Any other base that gets here
    // accepts each card of its category.
    return !base.IsCategoryCard() || !card.IsPuzzleCard();
}

// Returns whether the card at `position` lies below the base card and can be moved together with it. The magnet does
// not pull such a card, because the two are together already.
static bool IsPartOfBaseMovableStack(const LogicWorld& world, const CardEntity& base, const ContainerEntity& container,
                                     int position) {
    const CardEntity* above = &base;
    // Walks down from the card just below the base, since one card that cannot move cuts off all
    // cards under it. With the base at position 4 and `position` 2, cards 3 and 2 must both pass;
    // if 3 is hidden, the result is false and the magnet may still pull card 2.
    for (int i = base.positionInContainer - 1; i >= position; --i) {
        const CardEntity& card = world.cardEntities[container.cardList[i]];
        if (!card.HasFlag(Available) || card.IsJoker() || card.categoryCardID != base.categoryCardID ||
            (card.IsPuzzleCard() && above->IsPuzzleCard() && card.puzzleID != above->puzzleID)) {
            return false;
        }
        above = &card;
    }
    // For the base itself and the cards above it, the loop does not run and the result is false.
    return position < base.positionInContainer;
}

// Takes the first match, going through the stacks in order and through each stack from the bottom.
// If two cards in a stack fit, the deeper one is pulled.
static std::optional<CardHandle> FindInPlayStacks(const LogicWorld& world, CardHandle baseID, int requiredOrder,
                                                  bool searchInHidden) {
    const CardEntity& base = world.cardEntities[baseID];
    for (ContainerHandle containerID : world.playStackContainerEntities) {
        const ContainerEntity& container = world.containerEntities[containerID];
        for (int position = 0; position < static_cast<int>(container.cardList.size()); ++position) {
            const CardHandle cardID = container.cardList[position];
            const CardEntity& card = world.cardEntities[cardID];
            // Each card is either hidden or not, so the open and the closed search never return
            // the same card.
            if (card.HasFlag(Hidden) != searchInHidden || cardID == baseID ||
                (containerID == base.containerID && IsPartOfBaseMovableStack(world, base, container, position))) {
                continue;
            }
            if (IsValidMagnetTarget(base, card, requiredOrder)) {
                return cardID;
            }
        }
    }
    return std::nullopt;
}

// Does not exclude the base card. CanPlaceMagnet lets only play stacks and home slots through, so
// its base cannot lie in the stock or the waste.
static std::optional<CardHandle> FindInDeck(const LogicWorld& world, CardHandle baseID, int requiredOrder,
                                            ContainerType containerType) {
    for (const ContainerEntity& container : world.containerEntities) {
        if (container.containerType != containerType) {
            continue;
        }
        for (CardHandle cardID : container.cardList) {
            if (IsValidMagnetTarget(world.cardEntities[baseID], world.cardEntities[cardID], requiredOrder)) {
                return cardID;
            }
        }
    }
    return std::nullopt;
}

static std::optional<CardHandle> FindBySearchType(const LogicWorld& world, CardHandle baseID, int requiredOrder,
                                                  std::string_view searchType) {
    if (searchType == FieldOpenSearchType) {
        return FindInPlayStacks(world, baseID, requiredOrder, false);
    }
    if (searchType == FieldClosedSearchType) {
        return FindInPlayStacks(world, baseID, requiredOrder, true);
    }
    if (searchType == DeckOpenSearchType) {
        return FindInDeck(world, baseID, requiredOrder, ContainerType::Waste);
    }
    if (searchType == DeckClosedSearchType) {
        return FindInDeck(world, baseID, requiredOrder, ContainerType::Stock);
    }
    // An unknown name finds nothing, and the caller goes on with the next one.
    return std::nullopt;
}

// The base card and the required order are returned even if no target is found, because
// IsNextOrderedTargetLocked needs them to explain the failure.
MagnetSearch FindMagnetTarget(const LogicWorld& world, const ContainerEntity& baseContainer,
                              const MagnetSearchSequence* searchSequence) {
    MagnetSearch search{.baseCardID = FindBaseCard(world, baseContainer)};
    if (!search.baseCardID) {
        return search;
    }
    search.requiredOrder =
        ComputeRequiredMagnetOrder(world, world.cardEntities[*search.baseCardID], baseContainer.containerType);

    // The order of the search types is their priority: a match in an earlier area wins over all
    // later ones. The `return` leaves only the lambda.
    const auto tryEach = [&](const auto& searchTypes) {
        for (std::string_view searchType : searchTypes) {
            search.targetCardID = FindBySearchType(world, *search.baseCardID, search.requiredOrder, searchType);
            if (search.targetCardID) {
                return;
            }
        }
    };
    // A given sequence replaces the default one completely, so areas that it does not name are not
    // searched. Null and empty both select the default.
    if (searchSequence && !searchSequence->empty()) {
        tryEach(*searchSequence);
    } else {
        tryEach(std::array{FieldOpenSearchType, FieldClosedSearchType, DeckOpenSearchType, DeckClosedSearchType});
    }
    return search;
}

// Tells whether a failed search is due to a lock. If the top word at home is number 3 and number 4
// is locked, IsValidMagnetTarget refuses it, no target is found, and this returns true.
bool IsNextOrderedTargetLocked(const LogicWorld& world, const MagnetSearch& search) {
    // Order 0 means the category card and not a numbered word, so it is left out here.
    if (search.targetCardID || !search.baseCardID || search.requiredOrder < 1) {
        return false;
    }
    const CardEntity& base = world.cardEntities[*search.baseCardID];
    return std::ranges::any_of(world.cardEntities, [&](const CardEntity& card) {
        return card.categoryCardID == base.categoryCardID && card.order == search.requiredOrder && card.HasFlag(Locked);
    });
}

// ---- Lockers and keys

template <typename T, typename Condition>
static std::optional<IndexHandle<T>> FindFirst(const StableArray<T>& table, Condition condition) {
    // The distance from the start of the table becomes the handle, so the index must fit into 16
    // bits.
    const auto found = std::find_if(table.begin(), table.end(), condition);
    return found == table.end() ? std::nullopt : std::optional(IndexHandle<T>{static_cast<uint16_t>(found - table.begin())});
}

// Collected lockers are skipped, so a card whose locker is already open counts as having none.
static std::optional<LockerHandle> FindActiveLocker(CardHandle cardID, const StableArray<LockerEntity>& lockers) {
    return FindFirst(lockers,
                     [cardID](const LockerEntity& locker) { return locker.cardID == cardID && !locker.IsCollected(); });
}

bool IsActiveLockerCard(CardHandle cardID, const StableArray<LockerEntity>& lockers) {
    return FindActiveLocker(cardID, lockers).has_value();
}

// Starts from the locker on the card and takes the first key of its colour. The result is empty if
// either one is not found.
std::optional<LockerInteraction> FindDirectLockerInteraction(const LogicWorld& world, CardHandle cardID) {
    const auto lockerID = FindActiveLocker(cardID, world.lockerEntities);
    if (!lockerID) {
        return std::nullopt;
    }
    const LockerType colour = world.lockerEntities[*lockerID].Colour();
    const auto keyID = FindFirst(world.keyEntities, [colour](const KeyEntity& key) { return key.keyType == colour; });
    return keyID ? std::optional(LockerInteraction{*lockerID, *keyID}) : std::nullopt;
}

// The opposite direction: starts from an uncollected key on the card and looks for the locker of
// its colour, which may be on any card.
std::optional<LockerInteraction> FindLockerInteractionByKeyCard(const LogicWorld& world, CardHandle cardID) {
    const auto keyID =
        FindFirst(world.keyEntities, [cardID](const KeyEntity& key) { return key.cardID == cardID && !key.IsCollected(); });
    if (!keyID) {
        return std::nullopt;
    }
    const LockerType colour = world.keyEntities[*keyID].keyType;
    const auto lockerID =
        FindFirst(world.lockerEntities, [colour](const LockerEntity& locker) { return locker.lockerType == colour; });
    return lockerID ? std::optional(LockerInteraction{*lockerID, *keyID}) : std::nullopt;
}

// `lockerID` is used as an index only after the flag shows that the event is about a locker. The
// result is false if that locker is on another card than the target.
bool IsDirectLockerInteraction(const StarterBoosterEventData& event, const StableArray<LockerEntity>& lockers) {
    return event.isLockerInteraction && lockers[event.lockerID].cardID == event.targetCardID;
}

// Searches the stock, the waste and the play stacks, but not the home slots. Hidden halves are
// found, too, while locked ones are skipped. If the given card is not a puzzle half, nothing
// matches and the result is empty.
std::optional<CardHandle> FindMatchingPuzzleHalf(const LogicWorld& world, CardHandle firstHalfID) {
    const CardEntity& firstHalf = world.cardEntities[firstHalfID];
    for (const ContainerEntity& container : world.containerEntities) {
        if (container.containerType == ContainerType::Home) {
            continue;
        }
        for (CardHandle cardID : container.cardList) {
            const CardEntity& card = world.cardEntities[cardID];
            if (cardID != firstHalfID && PuzzleCardHelper::IsMatchingPair(firstHalf, card) && !card.HasFlag(Locked)) {
                return cardID;
            }
        }
    }
    return std::nullopt;
}

}
