#include "Game/LiveOps/Digging/Ground/DiggingRules.h"

#include <algorithm>
#include <deque>

namespace Game::LiveOps::Digging::inline Ground {

std::vector<size_t> DiggingCellTap::AllBonuses() const {
    std::vector<size_t> all;
    if (collectedBonus) all.push_back(*collectedBonus);
    for (const auto& mole : moles) all.insert(all.end(), mole.collectedBonuses.begin(), mole.collectedBonuses.end());
    return all;
}

bool IsSound(const DiggingStageState& state) {
    if (state.width < 1 || state.height < 1) return false;
    const size_t count = state.CellCount();
    const auto isInside = [count](int32_t cell) { return cell >= 0 && static_cast<size_t>(cell) < count; };
    return state.cellKinds.size() == count && state.cellDurability.size() == count && state.cellOpened.size() == count &&
           std::ranges::all_of(state.hiddenObjects,
                               [&](const auto& object) { return std::ranges::all_of(object.cellIndices, isInside); }) &&
           std::ranges::all_of(state.bonuses, isInside, &DiggingPlacedBonus::cellIndex) &&
           std::ranges::all_of(state.moles, isInside, &DiggingPlacedMole::cellIndex);
}

static bool IsUnbreakable(const DiggingStageState& state, size_t cell) {
    return state.cellKinds[cell] == static_cast<uint8_t>(DiggingCellKind::Unbreakable);
}

bool CanDig(const DiggingStageState& state, int32_t x, int32_t y) {
    if (state.isCompleted || x < 0 || y < 0 || x >= state.width || y >= state.height) return false;
    const size_t cell = state.Index(x, y);
    return !state.cellOpened[cell] && !IsUnbreakable(state, cell);
}

// Reduces the durability of a cell by one. Returns whether the cell is open now.
static bool Wear(DiggingStageState& state, size_t cell) {
    uint8_t& durability = state.cellDurability[cell];
    if (durability > 0) --durability;
    if (durability > 0) return false;
    state.cellOpened[cell] = true;
    return true;
}

static std::optional<size_t> CollectBonus(DiggingStageState& state, int32_t cell) {
    for (size_t i = 0; i < state.bonuses.size(); ++i) {
        auto& bonus = state.bonuses[i];
        if (bonus.isCollected || bonus.cellIndex != cell) continue;
        bonus.isCollected = true;
        return i;
    }
    return std::nullopt;
}

static std::optional<size_t> FindObject(DiggingStageState& state, int32_t cell) {
    for (size_t i = 0; i < state.hiddenObjects.size(); ++i) {
        auto& object = state.hiddenObjects[i];
        if (object.isFound || std::ranges::find(object.cellIndices, cell) == object.cellIndices.end()) continue;
        object.isFound = std::ranges::all_of(object.cellIndices,
                                             [&](int32_t part) { return state.cellOpened[static_cast<size_t>(part)]; });
        return object.isFound ? std::optional(i) : std::nullopt;
    }
    return std::nullopt;
}

static std::optional<size_t> FindMole(const DiggingStageState& state, int32_t cell) {
    const auto mole = std::ranges::find_if(
        state.moles, [cell](const auto& placed) { return placed.cellIndex == cell && !placed.isTriggered; });
    if (mole == state.moles.end()) return std::nullopt;
    return static_cast<size_t>(mole - state.moles.begin());
}

// Returns two lists: the cells before the mole in its row or column, and those after it. Both lists begin next to the
// mole.
static std::vector<std::vector<int32_t>> LinesOf(const DiggingStageState& state, const DiggingPlacedMole& mole) {
    const bool isVertical = mole.orientation == static_cast<uint8_t>(DiggingMoleOrientation::Vertical);
    const int32_t step = isVertical ? state.width : 1;
    const int32_t place = isVertical ? mole.cellIndex / state.width : mole.cellIndex % state.width;
    const int32_t length = isVertical ? state.height : state.width;
    std::vector<std::vector<int32_t>> lines(2);
    for (int32_t i = 1; i <= place; ++i) lines[0].push_back(mole.cellIndex - i * step);
    for (int32_t i = 1; i < length - place; ++i) lines[1].push_back(mole.cellIndex + i * step);
    return lines;
}

static std::vector<DiggingMoleActivationResult> WakeMoles(DiggingStageState& state, size_t first) {
    std::vector<DiggingMoleActivationResult> results;
    for (std::deque<size_t> awake{first}; !awake.empty(); awake.pop_front()) {
        auto& mole = state.moles[awake.front()];
        if (std::exchange(mole.isTriggered, true)) continue;
        auto& result = results.emplace_back(DiggingMoleActivationResult{.mole = awake.front()});
        for (const auto& line : LinesOf(state, mole)) {
            for (const int32_t cell : line) {
                if (IsUnbreakable(state, static_cast<size_t>(cell))) break;
                result.affectedCells.push_back(cell);
                if (state.cellOpened[static_cast<size_t>(cell)] || !Wear(state, static_cast<size_t>(cell))) continue;
                result.openedCells.push_back(cell);
                if (const auto bonus = CollectBonus(state, cell)) result.collectedBonuses.push_back(*bonus);
                if (const auto object = FindObject(state, cell)) result.foundHiddenObjects.push_back(*object);
                if (const auto next = FindMole(state, cell)) awake.push_back(*next);
            }
        }
    }
    return results;
}

DiggingCellTap DigCell(DiggingStageState& state, int32_t cell) {
    using enum DiggingCellTapResult;
    DiggingCellTap tap{.result = Damaged, .cell = cell};
    if (!Wear(state, static_cast<size_t>(cell))) return tap;
    tap.collectedBonus = CollectBonus(state, cell);
    tap.foundObject = FindObject(state, cell);
    const auto mole = FindMole(state, cell);
    if (mole) tap.moles = WakeMoles(state, *mole);
    tap.result = mole ? MoleActivated : tap.foundObject ? ObjectFound : tap.collectedBonus ? BonusCollected : Opened;
    return tap;
}

bool IsAllFound(const DiggingStageState& state) {
    return std::ranges::all_of(state.hiddenObjects, &DiggingPlacedHiddenObject::isFound);
}

std::optional<DiggingGoal> FindGoalToShow(const DiggingStageState& state) {
    constexpr size_t CellsToShow = 2;
    for (const bool isAnySize : {false, true}) {
        for (size_t i = 0; i < state.hiddenObjects.size(); ++i) {
            const auto& object = state.hiddenObjects[i];
            if (object.isFound || (!isAnySize && object.cellIndices.size() != CellsToShow)) continue;
            for (const int32_t cell : object.cellIndices) {
                if (!state.cellOpened[static_cast<size_t>(cell)]) return DiggingGoal{i, cell};
            }
        }
    }
    return std::nullopt;
}

}
