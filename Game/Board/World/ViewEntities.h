#pragma once

#include <cstdint>

#include "Engine/Math/Vector2.h"
#include "Engine/Objects/Handle.h"
#include "Game/Core/Entities/CardEntity.h"

namespace Game::Board {

class Card;

// The view of a card, and its place and state after the last layout. The card may still be moving to that place.
struct CardViewEntity {
    Engine::Handle<Card> cardView;
    Core::ContainerHandle containerID;
    Engine::Vector2 position;
    Core::CardState restingState = Core::CardState::Invisible;
    // True once a layout has placed the card. False again when the player or a system other than Tabletop moves it.
    bool isLaid = false;
    bool isComing = false;  // the card comes from another container and may still be moving
    // True while a system other than Tabletop animates the card. Tabletop must not move or hide it then.
    bool isHeldBack = false;
};

enum class FeedbackToShow : uint8_t { None, Emoji, Bubble, Announcer };

enum class AnnouncerType : uint8_t { Done, WellDone, MagicMoment, WinningMove };

// The next praise for the player, and the number of praises shown so far.
struct FeedbackStateEntity {
    FeedbackToShow feedbackToShow = FeedbackToShow::None;
    AnnouncerType announcerTypeToShow = AnnouncerType::Done;
    Core::CardHandle targetCardID;
    Core::ContainerHandle targetContainerID;
    uint8_t emojiCursor = 0;
    uint8_t bubbleCursor = 0;
    bool bubblePlayedOnce = false;
    int32_t totalShows = 0;

    int32_t TotalShowsWithQueued() const { return totalShows + (feedbackToShow != FeedbackToShow::None); }

    void ResetShow() {
        feedbackToShow = FeedbackToShow::None;
        announcerTypeToShow = AnnouncerType::Done;
        targetCardID = {};
        targetContainerID = {};
    }
};

// A waste card that the player could have played. Instead, the player drew the next card, which now covers it. When the
// drawn card has landed, the missed card bounces.
struct MissedValidMoveHintViewEntity {
    Core::CardHandle cardID;
    bool isWaitingForBounceStart = false;
};

}
