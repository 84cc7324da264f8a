#pragma once

#include "Game/LiveOps/Digging/Ground/DiggingStageBuilder.h"

namespace Game::LiveOps::Digging::inline Ground {

enum class DiggingCellTapResult : int32_t {
    Ignored,  // there is nothing to dig
    NotEnoughTokens,
    Damaged,  // a stone that needs more taps
    Opened,
    ObjectFound,
    BonusCollected,
    MoleActivated,
    StageCompleted,
    AllStagesCompleted
};

// `size_t` values are indices into the lists of DiggingStageState.
struct DiggingMoleActivationResult {
    size_t mole = 0;
    std::vector<int32_t> affectedCells;  // all cells on its way, also those that were already open
    std::vector<int32_t> openedCells;
    std::vector<size_t> collectedBonuses;
    std::vector<size_t> foundHiddenObjects;
};

struct DiggingCellTap {
    DiggingCellTapResult result = DiggingCellTapResult::Ignored;
    int32_t cell = 0;
    std::optional<size_t> foundObject;
    std::optional<size_t> collectedBonus;
    std::vector<DiggingMoleActivationResult> moles;  // in the order in which they were triggered

    std::vector<size_t> AllBonuses() const;
};

// Whether all sizes and cell indices are valid. They can be invalid in a damaged save. The other functions require a
// valid state.
bool IsSound(const DiggingStageState& state);

bool CanDig(const DiggingStageState& state, int32_t x, int32_t y);

// Digs once in a cell. If this uncovers a mole, the mole digs once in each cell of its row or column, up to the next
// unbreakable cell on either side. Other moles that it uncovers do the same.
DiggingCellTap DigCell(DiggingStageState& state, int32_t cell);

bool IsAllFound(const DiggingStageState& state);

// A closed cell with a part of a hidden object.
struct DiggingGoal {
    size_t object = 0;
    int32_t cell = 0;
};
// Finds a cell for the tutorial. Prefers objects of two cells.
std::optional<DiggingGoal> FindGoalToShow(const DiggingStageState& state);

}
