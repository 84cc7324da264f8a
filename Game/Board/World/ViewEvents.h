#pragma once

#include <cstdint>

#include "Engine/Math/Vector2.h"
#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/Handles.h"

// What the player does on the board, and what its pictures have done.
namespace Game::Board {

enum class CardViewEvent : uint8_t {
    OnBeginDrag,  // successful: the card is in the hand; otherwise it may not be picked up
    OnDrag,
    OnEndDrag,  // successful: it was dropped; otherwise it goes back as if nothing had been
    OnStockClicked,
    OnRestoreStockClicked,
    OnAnimationEnded,  // cards have arrived from the source at the target
    OnCardDestroy,     // a joker has gone up in smoke
};

// Whether the player does something, rather than a picture.
constexpr bool IsPlayersAction(CardViewEvent event) {
    using enum CardViewEvent;
    return event == OnBeginDrag || event == OnEndDrag || event == OnStockClicked || event == OnRestoreStockClicked;
}

struct CardViewEventData {
    Core::CardHandle cardID;
    Core::ContainerHandle sourceContainerID;
    Core::ContainerHandle targetContainerID;
    bool isActionSuccessful = false;
    Engine::Vector2 position;  // in the world
};

using CardViewSwapEventQueue = Core::SwapEventQueue<CardViewEvent, CardViewEventData>;

enum class AnalyticsEvent : uint8_t { PopupShowEvent };

// Why a card could not be placed.
enum class AnalyticsParamType : uint8_t { CategoryWrongStart, WordWrongOrder, HomeWrongOrder };

constexpr const char* ToAnalyticsParam(AnalyticsParamType paramType) {
    constexpr const char* names[] = {"category_wrong_start", "word_wrong_order", "home_wrong_order"};
    return names[static_cast<int>(paramType)];
}

struct AnalyticsEventData {
    Core::CardHandle cardID;
    AnalyticsParamType paramType = AnalyticsParamType::CategoryWrongStart;
};

using AnalyticsSwapEventQueue = Core::SwapEventQueue<AnalyticsEvent, AnalyticsEventData>;

}
