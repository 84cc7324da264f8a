#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Game/Core/Collections/TreeArray.h"
#include "Game/Core/Entities/MoveData.h"
#include "Game/Core/Worlds/LogicWorld.h"

// For developers: writes a tree of moves into the log, and checks that taking a move back leaves no trace.
namespace Game::Core::inline Hints::DebugAnalyzer {

void AnalyzeSimulationResults(const TreeArray<MoveData>& moveTree, const LogicWorld& logicWorld);

// A move in one line, with its weight as its priority. Behind a depth in a tree of moves, the line says that, too.
std::string FormatMoveData(const MoveData& move, const LogicWorld& logicWorld);
std::string FormatMoveData(const MoveData& move, uint16_t nodeDepth, const LogicWorld& logicWorld);

// What must be the same after a move has been made and taken back.
struct WorldSnapshot {
    MoveData move;
    std::vector<CardEntity> cards;
    std::vector<std::vector<CardHandle>> containerCards;
    std::vector<LockerType> keyTypes;
    std::vector<LockerType> lockerTypes;
    std::vector<uint16_t> lockerKeysCollected;
};

WorldSnapshot CaptureSnapshot(const LogicWorld& logicWorld);

// Reports every difference from `before` as an error and says how many there are. `before.move` tells which move it
// was.
int VerifyRoundTrip(const LogicWorld& logicWorld, const WorldSnapshot& before);

}
