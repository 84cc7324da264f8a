#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Worlds {

static constexpr int InitialLockersCapacity = 5;
static constexpr int InitialKeysCapacity = 15;
static constexpr int InitialGoldenCardsCapacity = 10;

LogicWorld::LogicWorld(uint16_t totalCardsCapacity, uint16_t initialContainersCapacity, bool simulation,
                       int undoSnapshotPreAlloc)
    : cardEntities(totalCardsCapacity),
      containerEntities(initialContainersCapacity),
      lockerEntities(InitialLockersCapacity),
      keyEntities(InitialKeysCapacity),
      goldenCardEntities(totalCardsCapacity, InitialGoldenCardsCapacity),
      undoSnapshotPool(undoSnapshotPreAlloc, totalCardsCapacity, initialContainersCapacity, InitialKeysCapacity,
                       InitialLockersCapacity),
      isSimulation(simulation) {}

void LogicWorld::CleanSwapEventQueues() {
    gameplayStateSwapEventQueue.CleanSwap();
    cardSwapEventQueue.CleanSwap();
    lockerSwapEventQueue.CleanSwap();
    goldenCardSwapEventQueue.CleanSwap();
    starterBoosterSwapEventQueue.CleanSwap();
}

bool LogicWorld::IsEventQueueSwapEmpty() const {
    return gameplayStateSwapEventQueue.Count() == 0 && cardSwapEventQueue.Count() == 0 &&
           lockerSwapEventQueue.Count() == 0 && goldenCardSwapEventQueue.Count() == 0 &&
           starterBoosterSwapEventQueue.Count() == 0;
}

void LogicWorld::ClearEventQueues() {
    gameplayStateSwapEventQueue.Clear();
    cardSwapEventQueue.Clear();
    lockerSwapEventQueue.Clear();
    goldenCardSwapEventQueue.Clear();
    starterBoosterSwapEventQueue.Clear();
}

void LogicWorld::Clear() {
    cardEntities.Clear();
    containerEntities.Clear();
    playStackContainerEntities.clear();
    homeContainerEntities.clear();
    lockerEntities.Clear();
    keyEntities.Clear();
    goldenCardEntities.Clear();
    jokerEntities.clear();
    magnetCardEntities.clear();
    hammerCardEntities.clear();
    gameState = {};
    undo = {};
    cardMap.Clear();
    ClearEventQueues();
}

}
