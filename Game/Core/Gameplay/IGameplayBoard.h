#pragma once

#include <cstdint>

#include "Game/Core/Animations/AnimationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"
#include "Game/Core/Worlds/TutorialWorld.h"

namespace Game::Core::inline Gameplay {

struct GameplayWorlds {
    LogicWorld& logicWorld;
    AnimationWorld& animationWorld;
    TutorialWorld* tutorialWorld;  // null unless the level has a tutorial
};

// The board that shows a level and handles the player's input. Its systems read events from the queues of the worlds,
// and write the player's requests to the same queues. The board also has event queues of its own.
// CoreGameplayController swaps all queues at the same time (see SwapEventQueue).
class IGameplayBoard {
public:
    virtual ~IGameplayBoard() = default;

    // View systems show the level. Observable systems only report on it.
    virtual void CreateViewSystems(SystemList& viewSystems, const GameplayWorlds& worlds) = 0;
    virtual void CreateObservableSystems(SystemList& observableSystems, const GameplayWorlds& worlds) = 0;

    virtual void CleanSwapEventQueues() = 0;
    virtual bool IsEventQueueEmpty() const = 0;

    virtual bool HasPlayingFeedback() const = 0;
    // Number of times that the player was praised in this level, by an emoji, a bubble or a banner.
    virtual int32_t VisualFeedbackShows() const = 0;
    // Seconds played in this level.
    virtual int32_t PlayedTime() const = 0;
    // Number of stock restores that were not undone, including the free first one.
    virtual int32_t PaidRestoreCount() const = 0;

    // Tells the board whether restoring the stock from the waste is the only possible move.
    virtual void SetOnlyRestoreStockAvailable(bool isOnlyRestoreStockAvailable) = 0;
};

}
