#pragma once

#include <optional>
#include <string_view>

#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Core/Worlds/LogicWorld.h"

// A magnet pulls another card of the same category to the card on which it is dropped: the next card of an ordered
// category, the other half of a puzzle word, or otherwise any card. The hammer moves the card on which it is dropped to
// the bottom of the stock. If a booster is dropped on a locked card, it fetches a key for the locker instead.
namespace Game::Core::inline Rules::StarterBoosterHelper {

// The places where a magnet can search for a card.
inline constexpr std::string_view FieldOpenSearchType = "field_open";      // face-up cards of the play stacks
inline constexpr std::string_view FieldClosedSearchType = "field_closed";  // face-down cards of the play stacks
inline constexpr std::string_view DeckOpenSearchType = "deck_open";        // the waste
inline constexpr std::string_view DeckClosedSearchType = "deck_closed";    // the stock

inline constexpr std::string_view HammerHit = "HammerHit";
inline constexpr std::string_view MagnetFly = "MagnetFly";
inline constexpr int BoosterSortingOrder = 300;
inline constexpr float HammerAnimationDuration = 0.5f;
inline constexpr float MagnetAnimationDuration = 0.8f;

struct MagnetPlacement {
    bool isAllowed = false;
    std::optional<CardHandle> targetCardID;  // nullopt if the magnet fetches a key
};

MagnetPlacement CanPlaceMagnet(const LogicWorld& world, const CardEntity& magnet, const ContainerEntity& target,
                               const MagnetSearchSequence* searchSequence);
bool CanPlaceHammer(const LogicWorld& world, const CardEntity& hammer, const ContainerEntity& target);

struct MagnetSearch {
    static constexpr int AnyOrder = -1;

    std::optional<CardHandle> targetCardID;
    std::optional<CardHandle> baseCardID;  // the card that the magnet lands on
    int requiredOrder = AnyOrder;          // the `order` of the card to pull
};

// If `searchSequence` is null or empty, searches the play stacks first, then the waste, then the stock.
MagnetSearch FindMagnetTarget(const LogicWorld& world, const ContainerEntity& baseContainer,
                              const MagnetSearchSequence* searchSequence);

// Returns whether the magnet found no card because the next card of the ordered category is locked.
bool IsNextOrderedTargetLocked(const LogicWorld& world, const MagnetSearch& search);

// ---- Lockers and keys

struct LockerInteraction {
    LockerHandle lockerID;
    KeyHandle keyID;
};

bool IsActiveLockerCard(CardHandle cardID, const StableArray<LockerEntity>& lockers);
// For a booster that is dropped on a locked card: the locker and a key for it, if there is one.
std::optional<LockerInteraction> FindDirectLockerInteraction(const LogicWorld& world, CardHandle cardID);
// For a magnet that pulls a card with a key: the key and its locker.
std::optional<LockerInteraction> FindLockerInteractionByKeyCard(const LogicWorld& world, CardHandle cardID);
bool IsDirectLockerInteraction(const StarterBoosterEventData& event, const StableArray<LockerEntity>& lockers);

// Returns nullopt if the other half is locked or in a home slot.
std::optional<CardHandle> FindMatchingPuzzleHalf(const LogicWorld& world, CardHandle firstHalfID);

}
