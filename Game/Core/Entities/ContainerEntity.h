#pragma once

#include <cstdint>
#include <vector>

#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Entities {

enum class ContainerType : uint8_t { Stock, Waste, PlayStack, Home };

enum class ContainerState : uint8_t { Active, Locked, LockedByRewardedAds };

// A place for cards: the stock, the waste beside it, a play stack, or a home slot where a category is collected.
struct ContainerEntity {
    ContainerState containerState = ContainerState::Active;
    ContainerType containerType = ContainerType::Stock;
    uint8_t containerIdx = 0;          // index among the containers of the same type
    std::vector<CardHandle> cardList;  // bottom first; a home slot begins with its category card

    bool IsEmpty() const { return cardList.empty(); }

    int PlacedCardsCountAtHome() const { return cardList.empty() ? 0 : static_cast<int>(cardList.size()) - 1; }
};

}
