#pragma once

#include <cstdint>

#include "Engine/Math/Vector2.h"
#include "Engine/Objects/Handle.h"
#include "Game/Core/Entities/CardEntity.h"

// What the board remembers of the things that it shows, beside what the rules know of them.
namespace Game::Board {

class Card;

// A card, and where and how it was laid last. It may still be on its way there.
struct CardViewEntity {
    Engine::Handle<Card> cardView;
    Core::ContainerHandle containerID;
    Engine::Vector2 position;
    Core::CardState restingState = Core::CardState::Invisible;
    bool isLaid = false;
    bool isComing = false;  // it was laid elsewhere before, and may still be on its way
    // Somebody shows what becomes of it. Until then it is not laid anywhere else, and does not vanish.
    bool isHeldBack = false;
};

enum class FeedbackToShow : uint8_t { None, Emoji, Bubble, Announcer };

enum class AnnouncerType : uint8_t { Done, WellDone, MagicMoment, WinningMove };

// Praise for the player: what is to be shown next, and how often there was some.
struct FeedbackStateEntity {
    FeedbackToShow feedbackToShow = FeedbackToShow::None;
    AnnouncerType announcerTypeToShow = AnnouncerType::Done;
    Core::CardHandle targetCardID;
    Core::ContainerHandle targetContainerID;
    uint8_t emojiCursor = 0;  // the next one of its kind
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

// A card that the player has overlooked.
struct MissedValidMoveHintViewEntity {
    Core::CardHandle cardID;
    bool isWaitingForBounceStart = false;
};

}
