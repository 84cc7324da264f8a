#pragma once

#include <cstdint>

#include "Engine/Math/Vector2.h"
#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Board {

enum class CardViewEvent : uint8_t {
    OnBeginDrag,  // isActionSuccessful is false if the card cannot be picked up
    OnDrag,
    OnEndDrag,  // isActionSuccessful is false if the card was only tapped or the drag was cancelled
    OnStockClicked,
    OnRestoreStockClicked,
    OnAnimationEnded,  // a card has arrived in its target container
    OnCardDestroy,     // a used joker disappears
};

// OnDrag does not count, because it only continues the action that OnBeginDrag has started.
constexpr bool IsPlayersAction(CardViewEvent event) {
    using enum CardViewEvent;
    return event == OnBeginDrag || event == OnEndDrag || event == OnStockClicked || event == OnRestoreStockClicked;
}

struct CardViewEventData {
    Core::CardHandle cardID;
    Core::ContainerHandle sourceContainerID;
    Core::ContainerHandle targetContainerID;
    bool isActionSuccessful = false;
    Engine::Vector2 position;  // world position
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
