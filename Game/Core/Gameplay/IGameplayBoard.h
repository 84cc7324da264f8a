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
    TutorialWorld* tutorialWorld;  // none unless the level has a tutorial
};

// The board on which a level is seen and touched. It takes part in every pass with systems of its own, reads what
// happens from the worlds' queues, and puts the player's wishes into them. Its own queues live and turn with those of
// the rules.
class IGameplayBoard {
public:
    virtual ~IGameplayBoard() = default;

    // Appended in the order in which they are to run. View systems show the level, observers report on it.
    virtual void CreateViewSystems(SystemList& viewSystems, const GameplayWorlds& worlds) = 0;
    virtual void CreateObservableSystems(SystemList& observableSystems, const GameplayWorlds& worlds) = 0;

    virtual void CleanSwapEventQueues() = 0;
    virtual bool IsEventQueueEmpty() const = 0;

    virtual bool HasPlayingFeedback() const = 0;
    // Times that feedback has been shown in this level.
    virtual int32_t VisualFeedbackShows() const = 0;
    // Seconds in this level.
    virtual int32_t PlayedTime() const = 0;
    // Turnings of the stock that the player has paid for in this level.
    virtual int32_t PaidRestoreCount() const = 0;

    // Whether turning the waste back into the stock is all that is left to do.
    virtual void SetOnlyRestoreStockAvailable(bool isOnlyRestoreStockAvailable) = 0;
};

}
