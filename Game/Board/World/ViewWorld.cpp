/*
 * Treats the two event queues as one unit and searches the three feedback lists for an object that
 * is still active.
 */
#include "Game/Board/World/ViewWorld.h"

#include <algorithm>

#include "Engine/Objects/Object.h"

namespace Game::Board {

void ViewWorld::CleanSwapEventQueues() {
    cardViewSwapEventQueue.CleanSwap();
    analyticsSwapEventQueue.CleanSwap();
}

bool ViewWorld::IsEventQueueEmpty() const { return cardViewSwapEventQueue.IsEmpty() && analyticsSwapEventQueue.IsEmpty(); }

bool ViewWorld::HasPlayingFeedback() const {
    const auto isAnySeen = [](const std::vector<Engine::Handle<Engine::Object>>& animations) {
        // The handle is tested first, so an entry without an object counts as not playing.
        return std::ranges::any_of(animations, [](const auto& object) { return object && object->IsActive(); });
    };
    return isAnySeen(announcers) || isAnySeen(bubbles) || isAnySeen(emojis);
}

}
