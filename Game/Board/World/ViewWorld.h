#pragma once

#include <vector>

#include "Engine/Objects/Handle.h"
#include "Game/Board/World/ViewEntities.h"
#include "Game/Board/World/ViewEvents.h"
#include "Game/Core/Collections/Single.h"
#include "Game/Core/Levels/EmbeddedRandom.h"

namespace Engine {
class Object;
}

namespace Game::Board {

// Everything that is seen of one level, beside the LogicWorld, which knows what is true of it.
struct ViewWorld {
    std::vector<CardViewEntity> cardViewEntities;  // by the handles of their cards
    std::vector<Core::CardHandle> cardsToMove;     // in the player's hand, the lowest first
    Core::CardHandle touchedCard;                  // the one of them on which the finger is

    Core::Single<FeedbackStateEntity> feedbackStateEntity;
    Core::Single<MissedValidMoveHintViewEntity> missedValidMoveHintViewEntity;

    std::vector<Engine::Handle<Engine::Object>> emojis;
    std::vector<Engine::Handle<Engine::Object>> bubbles;
    std::vector<Engine::Handle<Engine::Object>> announcers;
    Core::Levels::EmbeddedRandom feedbackRandom;

    CardViewSwapEventQueue cardViewSwapEventQueue;
    AnalyticsSwapEventQueue analyticsSwapEventQueue;

    void CleanSwapEventQueues();
    bool IsEventQueueEmpty() const;

    // Whether an emoji, bubble or announcement can be seen.
    bool HasPlayingFeedback() const;
};

}
