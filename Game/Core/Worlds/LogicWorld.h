#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Game/Core/Collections/StableArray.h"
#include "Game/Core/Collections/StableSparseMap.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Entities/CardEntity.h"
#include "Game/Core/Entities/ContainerEntity.h"
#include "Game/Core/Entities/GameStateEntity.h"
#include "Game/Core/Entities/GoldenCardEntity.h"
#include "Game/Core/Entities/LockerEntity.h"
#include "Game/Core/Events/CardEvent.h"
#include "Game/Core/Events/GamePlayEvent.h"
#include "Game/Core/Events/GoldenCardEvent.h"
#include "Game/Core/Events/LockerEvent.h"
#include "Game/Core/Events/StarterBoosterEvent.h"
#include "Game/Core/Undo/UndoSnapshot.h"
#include "Game/Core/Worlds/CardMap.h"

namespace Game::Core::inline Worlds {

// The complete state of a level in play: its cards, their positions and the latest events. The rules are in the logic
// systems.
struct LogicWorld {
    static constexpr std::string_view JokerID = "_joker_";  // followed by the index of the joker's handle
    static constexpr std::string_view MagnetID = "_magnet_";
    static constexpr std::string_view HammerID = "_hammer_";

    static constexpr ContainerHandle StockID{0};
    static constexpr ContainerHandle WasteID{1};

    // Creates an empty world with capacity for the level's cards, jokers and boosters.
    LogicWorld(const LogicDataContext& logicContext, bool isSimulation, int undoSnapshotPreAlloc);

    const Log& log;

    StableArray<CardEntity> cardEntities;
    StableArray<ContainerEntity> containerEntities;
    std::vector<ContainerHandle> playStackContainerEntities;
    std::vector<ContainerHandle> homeContainerEntities;
    StableArray<LockerEntity> lockerEntities;
    StableArray<KeyEntity> keyEntities;
    StableSparseMap<CardEntity, GoldenCardEntity> goldenCardEntities;
    std::vector<CardHandle> jokerEntities;
    std::vector<CardHandle> magnetCardEntities;
    std::vector<CardHandle> hammerCardEntities;
    GameStateEntity gameState;
    UndoEntity undo;
    CardMap cardMap;

    CardSwapEventQueue cardSwapEventQueue;
    LockerSwapEventQueue lockerSwapEventQueue;
    GameplayStateSwapEventQueue gameplayStateSwapEventQueue;
    GoldenCardSwapEventQueue goldenCardSwapEventQueue;
    StarterBoosterSwapEventQueue starterBoosterSwapEventQueue;

    UndoSnapshotPool undoSnapshotPool;
    const bool isSimulation;

    std::optional<ContainerHandle> FindContainer(ContainerType containerType, int containerIdx) const;

    // Ends a pass of the systems. The next pass can read the events that this one added.
    void CleanSwapEventQueues();
    bool IsEventQueueSwapEmpty() const;
    void ClearEventQueues();

    void Clear();

private:
    LogicWorld(const Log& log, uint16_t totalCardsCapacity, uint16_t initialContainersCapacity, bool isSimulation,
               int undoSnapshotPreAlloc);
};

}
