#pragma once

#include <cstdint>

#include "Game/Core/Collections/Flags.h"
#include "Game/Core/Entities/ContainerEntity.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Entities {

enum class CardType : uint8_t { Category, Word, Joker, PuzzleTop, PuzzleBottom, Magnet, Hammer };

// Flags that tell whether a card is visible, covered or movable. To find out where a card lies, use `containerType`:
// for example, the top card of a play stack does not have the flag PlayStack. The values are stored in players' saves.
enum class CardState : uint16_t {
    Invisible = 0,  // not on the board
    Hidden = 1,     // face down
    Stock = 2,
    PlayStack = 4,
    HomeCategory = 8,
    Above = 16,      // nothing lies on it
    Under = 32,      // another card lies on it
    Available = 64,  // may be picked up
    Locked = 128,    // needs keys
};
void IsFlagSet(CardState);

struct CardEntity {
    CardHandle categoryCardID;  // for a category card, its own handle
    ContainerHandle containerID;
    uint16_t puzzleID = 0;             // shared by the two halves of a word; 0 for every other card
    uint16_t order = 0;                // rank in an ordered category, where the category card has 1; otherwise 0
    uint16_t wordsRequired = 0;        // category card: words that complete it
    uint16_t positionInContainer = 0;  // 0 is the bottom
    CardState logicalState = CardState::Invisible;
    CardType cardType = CardType::Category;
    ContainerType containerType = ContainerType::Stock;

    bool IsJoker() const { return cardType == CardType::Joker; }
    bool IsMagnet() const { return cardType == CardType::Magnet; }
    bool IsHammer() const { return cardType == CardType::Hammer; }
    bool IsCategoryCard() const { return cardType == CardType::Category; }
    bool IsPuzzleCard() const { return puzzleID != 0; }
    bool IsOrderedCard() const { return order != 0; }
    bool HasFlag(CardState flag) const { return Collections::HasFlag(logicalState, flag); }
};

}
