#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Worlds {

static constexpr int InitialLockersCapacity = 5;
static constexpr int InitialKeysCapacity = 15;
static constexpr int InitialGoldenCardsCapacity = 10;

static uint16_t GetTotalCardCount(const Levels::LevelDto& level) {
    constexpr size_t roomForJokersAndBoosters = 17;
    return static_cast<uint16_t>(level.layout.allCards.size() + level.layout.puzzleCards.size() + roomForJokersAndBoosters);
}

static uint16_t GetInitialContainersCapacity(const Levels::LevelDto& level) {
    const int playStacks = static_cast<int>(level.layout.playStacksSize.size());
    const int homeSlots = level.gameplay.slotsDefault + level.gameplay.slotsRewarded;
    return static_cast<uint16_t>(playStacks + std::max(playStacks, homeSlots) + 2);
}

LogicWorld::LogicWorld(const LogicDataContext& logicContext, bool simulation, int undoSnapshotPreAlloc)
    : LogicWorld(*logicContext.log, GetTotalCardCount(*logicContext.levelData),
                 GetInitialContainersCapacity(*logicContext.levelData), simulation, undoSnapshotPreAlloc) {}

LogicWorld::LogicWorld(const Log& worldLog, uint16_t totalCardsCapacity, uint16_t initialContainersCapacity, bool simulation,
                       int undoSnapshotPreAlloc)
    : log(worldLog), cardEntities(totalCardsCapacity, log), containerEntities(initialContainersCapacity, log),
      lockerEntities(InitialLockersCapacity, log), keyEntities(InitialKeysCapacity, log),
      goldenCardEntities(totalCardsCapacity, InitialGoldenCardsCapacity, log),
      undoSnapshotPool(undoSnapshotPreAlloc, totalCardsCapacity, initialContainersCapacity, InitialKeysCapacity,
                       InitialLockersCapacity),
      isSimulation(simulation) {}

std::optional<ContainerHandle> LogicWorld::FindContainer(ContainerType containerType, int containerIdx) const {
    for (uint16_t i = 0; i < containerEntities.Length(); ++i) {
        const ContainerEntity& container = containerEntities[i];
        if (container.containerType == containerType && container.containerIdx == containerIdx) {
            return ContainerHandle{i};
        }
    }
    return std::nullopt;
}

void LogicWorld::CleanSwapEventQueues() {
    gameplayStateSwapEventQueue.CleanSwap();
    cardSwapEventQueue.CleanSwap();
    lockerSwapEventQueue.CleanSwap();
    goldenCardSwapEventQueue.CleanSwap();
    starterBoosterSwapEventQueue.CleanSwap();
}

bool LogicWorld::IsEventQueueSwapEmpty() const {
    return gameplayStateSwapEventQueue.IsEmpty() && cardSwapEventQueue.IsEmpty() && lockerSwapEventQueue.IsEmpty() &&
           goldenCardSwapEventQueue.IsEmpty() && starterBoosterSwapEventQueue.IsEmpty();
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
