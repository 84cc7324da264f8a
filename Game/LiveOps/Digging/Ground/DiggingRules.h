#pragma once

#include "Game/LiveOps/Digging/Ground/DiggingStageBuilder.h"

namespace Game::LiveOps::Digging::inline Ground {

enum class DiggingCellTapResult : int32_t {
    Ignored,          // there is nothing to dig
    NotEnoughTokens,  // and nothing has changed
    Damaged,          // stone, which takes another tap
    Opened,
    ObjectFound,
    BonusCollected,
    MoleActivated,
    StageCompleted,
    AllStagesCompleted
};

// What one mole has done on its way. Things are named by their places in the lists of the ground.
struct DiggingMoleActivationResult {
    size_t mole = 0;
    std::vector<int32_t> affectedCells;  // all on its way, in its order
    std::vector<int32_t> openedCells;
    std::vector<size_t> collectedBonuses;
    std::vector<size_t> foundHiddenObjects;
};

// What one tap has done to the ground.
struct DiggingCellTap {
    DiggingCellTapResult result = DiggingCellTapResult::Ignored;
    int32_t cell = 0;
    std::optional<size_t> foundObject;
    std::optional<size_t> collectedBonus;
    std::vector<DiggingMoleActivationResult> moles;  // in the order in which they went off

    // All that has come to light: below the cell, and where the moles went.
    std::vector<size_t> AllBonuses() const;
};

// Whether everything lies within the ground, as it does unless a save was damaged. The others here take that for granted.
bool IsSound(const DiggingStageState& state);

// Whether a tap on this cell can do anything.
bool CanDig(const DiggingStageState& state, int32_t x, int32_t y);

// One stroke with the spade. A mole below the cell clears its row or column up to what cannot be broken, and wakes others there.
DiggingCellTap DigCell(DiggingStageState& state, int32_t cell);

bool IsAllFound(const DiggingStageState& state);

// A cell below which something is still to be found, for whoever shows how it is done: if possible of something that takes two
// taps. None if there is no such cell.
struct DiggingGoal {
    size_t object = 0;
    int32_t cell = 0;
};
std::optional<DiggingGoal> FindGoalToShow(const DiggingStageState& state);

}
