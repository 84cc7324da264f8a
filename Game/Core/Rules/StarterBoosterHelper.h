#pragma once

#include <optional>
#include <string_view>

#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Core/Worlds/LogicWorld.h"

// Where a magnet or hammer may be dropped, and what it will do there.
//
// The magnet pulls a card of the same category onto the place where it lands: the next one in an ordered category, the
// other half of a puzzle, or else any. The hammer knocks the card under it back to the bottom of the stock. Dropped on
// a locked card, either one fetches a key for its locker.
namespace Game::Core::inline Rules::StarterBoosterHelper {

// The kinds of place in a MagnetSearchSequence.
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
    std::optional<CardHandle> targetCardID;  // none when the magnet fetches a key
};

MagnetPlacement CanPlaceMagnet(const LogicWorld& world, const CardEntity& magnet, const ContainerEntity& target,
                               const MagnetSearchSequence* searchSequence);
bool CanPlaceHammer(const LogicWorld& world, const CardEntity& hammer, const ContainerEntity& target);

// What a magnet looks for when it lands on a container.
struct MagnetSearch {
    static constexpr int AnyOrder = -1;

    std::optional<CardHandle> targetCardID;
    std::optional<CardHandle> baseCardID;  // the card that the magnet lands on
    int requiredOrder = AnyOrder;          // 0: the category card itself
};

// Null or an empty sequence stand for the usual order.
MagnetSearch FindMagnetTarget(const LogicWorld& world, const ContainerEntity& baseContainer,
                              const MagnetSearchSequence* searchSequence);

// Whether the card that a fruitless search was for exists, behind a locker.
bool IsNextOrderedTargetLocked(const LogicWorld& world, const MagnetSearch& search);

// ---- Lockers and keys

struct LockerInteraction {
    LockerHandle lockerID;
    KeyHandle keyID;
};

bool IsActiveLockerCard(CardHandle cardID, const StableArray<LockerEntity>& lockers);
// A booster dropped on a locked card for which there is still a key.
std::optional<LockerInteraction> FindDirectLockerInteraction(const LogicWorld& world, CardHandle cardID);
// A magnet that pulls a card with a key on it.
std::optional<LockerInteraction> FindLockerInteractionByKeyCard(const LogicWorld& world, CardHandle cardID);
bool IsDirectLockerInteraction(const StarterBoosterEventData& event, const StableArray<LockerEntity>& lockers);

// The other half of a puzzle card, wherever it can be pulled from.
std::optional<CardHandle> FindMatchingPuzzleHalf(const LogicWorld& world, CardHandle firstHalfID);

}
