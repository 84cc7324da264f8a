#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Game/Core/Collections/TreeArray.h"
#include "Game/Core/Entities/MoveData.h"
#include "Game/Core/Worlds/LogicWorld.h"

// For developers: logs a tree of moves, and checks that undoing a move restores the level completely.
namespace Game::Core::inline Hints::DebugAnalyzer {

void AnalyzeSimulationResults(const TreeArray<MoveData>& moveTree, const LogicWorld& logicWorld);

std::string FormatMoveData(const MoveData& move, const LogicWorld& logicWorld);
std::string FormatMoveData(const MoveData& move, uint16_t nodeDepth, const LogicWorld& logicWorld);

struct WorldSnapshot {
    MoveData move;
    std::vector<CardEntity> cards;
    std::vector<std::vector<CardHandle>> containerCards;
    std::vector<LockerType> keyTypes;
    std::vector<LockerType> lockerTypes;
    std::vector<uint16_t> lockerKeysCollected;
};

WorldSnapshot CaptureSnapshot(const LogicWorld& logicWorld);

// Logs each difference from `before` as an error, and returns the number of differences. Set `before.move` to the move
// that was made and undone, because the messages name it.
int VerifyRoundTrip(const LogicWorld& logicWorld, const WorldSnapshot& before);

}
