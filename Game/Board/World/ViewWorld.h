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

// The view's state of one level, such as the places of the cards. LogicWorld holds the state of the game itself.
struct ViewWorld {
    std::vector<CardViewEntity> cardViewEntities;  // indexed by CardHandle
    std::vector<Core::CardHandle> cardsToMove;     // dragged cards; each one lies on the previous one
    Core::CardHandle touchedCard;                  // the dragged card that the player touched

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

    bool HasPlayingFeedback() const;
};

}
