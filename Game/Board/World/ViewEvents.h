#pragma once

#include <cstdint>

#include "Engine/Math/Vector3.h"
#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/Handles.h"

// What the player does on the board, and what its pictures have done.
namespace Game::Board {

enum class CardViewEvent : uint8_t {
    OnBeginDrag,
    OnDrag,
    OnEndDrag,
    OnStockClicked,
    OnRestoreStockClicked,
    OnAnimationEnded,
    OnMiddleOfStockAnimation,
    OnCardDestroy,
    OnUpdateState,
};

// Which cards show their new state when an animation has ended.
enum class EndAnimationEventUpdateType : uint8_t { All, UpdateCardByID, UpdateCardsUpToPosition };

struct CardViewEventData {
    Core::ContainerViewHandle sourceContainerViewID;
    Core::ContainerViewHandle targetContainerViewID;
    Core::CardViewHandle cardViewID;
    bool isActionSuccessful = false;
    Engine::Vector3 position;
    EndAnimationEventUpdateType endAnimationEventUpdateType = EndAnimationEventUpdateType::All;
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
