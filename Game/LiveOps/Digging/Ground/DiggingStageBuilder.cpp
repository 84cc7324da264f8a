#include "Game/LiveOps/Digging/Ground/DiggingStageBuilder.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "Game/Core/Levels/EmbeddedRandom.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::LiveOps::Digging::inline Ground {

using Services::Rewards::RewardType;

// The cells of a larger grid would be too small to see.
static constexpr int32_t LargestGrid = 64;

int32_t MixDiggingSeed(int32_t playerSeed, int32_t launchCount, int32_t stageIndex) {
    uint32_t mixed = 2166136261U;
    for (const int32_t value : {playerSeed, launchCount, stageIndex}) {
        mixed = (mixed ^ static_cast<uint32_t>(value)) * 16777619U;
        mixed = (mixed ^ (mixed >> 15)) * 2246822519U;
    }
    return mixed == 0 ? 1 : static_cast<int32_t>(mixed);
}

namespace {

class Placement {
public:
    Placement(DiggingStageState& state, int32_t seed) : m_state(state) {
        if (seed != 0) m_random.emplace(seed);
        for (size_t cell = 0; cell < state.CellCount(); ++cell) {
            if (state.cellKinds[cell] == static_cast<uint8_t>(DiggingCellKind::Unbreakable)) {
                m_taken.insert(static_cast<int32_t>(cell));
            }
        }
    }

    void Bury(const DiggingStageElement& element) {
        if (element.IsBonus()) {
            BuryBonus(element);
        } else {
            BuryObject(element);
        }
    }
    void Bury(const DiggingStageMole& mole) {
        const auto cell = TakeCell(mole.col, mole.row);
        if (!cell) return;
        using enum DiggingMoleOrientation;
        using enum DiggingMoleDirection;
        m_state.moles.push_back({.cellIndex = *cell,
                                 .orientation = static_cast<uint8_t>(mole.orientation == "vertical" ? Vertical : Horizontal),
                                 .direction = static_cast<uint8_t>(mole.direction == "backward" ? Backward : Forward)});
    }

private:
    static constexpr int MaxPlacementAttempts = 200;

    void BuryObject(const DiggingStageElement& element) {
        const auto bury = [&](int32_t x, int32_t y) {
            auto cells = FreeCells(x, y, element.cols, element.rows);
            if (cells.empty()) return false;
            m_taken.insert(cells.begin(), cells.end());
            m_state.hiddenObjects.push_back({.shapeType = Services::Saves::ParseDiggingShape(element.type),
                                             .originX = x,
                                             .originY = y,
                                             .shapeWidth = element.cols,
                                             .shapeHeight = element.rows,
                                             .cellIndices = std::move(cells)});
            return true;
        };
        for (int attempt = 0; m_random && attempt < MaxPlacementAttempts; ++attempt) {
            const int32_t x = DrawStart(m_state.width, element.cols);
            const int32_t y = DrawStart(m_state.height, element.rows);
            if (bury(x, y)) return;
        }
        bury(element.col, element.row);
    }

    void BuryBonus(const DiggingStageElement& element) {
        constexpr float SecondsInHour = 3600;
        const auto cell = TakeCell(element.col, element.row);
        if (!cell) return;
        const auto type = ResolveReward(element.subType);
        DiggingPlacedBonus bonus{.subType = !type                               ? element.subType
                                            : type == RewardType::DiggingTokens ? "DiggingToken"
                                                                                : std::string(Engine::NameOf(*type)),
                                 .amount = 1,
                                 .cellIndex = *cell};
        if (type == RewardType::InfiniteLives) {
            bonus.durationSeconds = Round(element.amount * SecondsInHour, 0);
        } else {
            bonus.amount = Round(element.amount, 1);
        }
        m_state.bonuses.push_back(std::move(bonus));
    }

    static int32_t Round(float amount, int32_t least) {
        constexpr double Most = 1'000'000;
        return static_cast<int32_t>(std::nearbyint(std::clamp<double>(amount, least, Most)));
    }

    // Avoids the edge if there is enough room.
    int32_t DrawStart(int32_t gridLength, int32_t objectLength) {
        const int32_t free = gridLength - objectLength;
        if (free < 1) return 0;
        return free < 3 ? m_random->Next(0, free + 1) : m_random->Next(1, free);
    }

    // Empty if a cell is taken or outside of the grid.
    std::vector<int32_t> FreeCells(int32_t x, int32_t y, int32_t columns, int32_t rows) const {
        std::vector<int32_t> cells;
        if (columns < 1 || rows < 1 || x < 0 || y < 0 || columns > m_state.width || rows > m_state.height ||
            x > m_state.width - columns || y > m_state.height - rows) {
            return cells;
        }
        for (int32_t row = y; row < y + rows; ++row) {
            for (int32_t column = x; column < x + columns; ++column) {
                cells.push_back(column + row * m_state.width);
                if (m_taken.contains(cells.back())) return {};
            }
        }
        return cells;
    }

    std::optional<int32_t> TakeCell(int32_t column, int32_t row) {
        const auto take = [this](int32_t x, int32_t y) -> std::optional<int32_t> {
            const auto cells = FreeCells(x, y, 1, 1);
            if (cells.empty()) return std::nullopt;
            m_taken.insert(cells[0]);
            return cells[0];
        };
        for (int attempt = 0; m_random && m_state.width > 0 && attempt < MaxPlacementAttempts; ++attempt) {
            const int32_t x = m_random->Next(0, m_state.width);
            if (const auto cell = take(x, m_random->Next(0, m_state.height))) return cell;
        }
        return take(column, row);
    }

    DiggingStageState& m_state;
    std::optional<Core::Levels::EmbeddedRandom> m_random;
    std::set<int32_t> m_taken;
};

}

std::optional<DiggingStageState> BuildDiggingStage(const DiggingStage& stage, int32_t stageIndex, int32_t seed) {
    using enum DiggingCellKind;
    const int32_t size = stage.gridSize;
    if (size < 1 || size > LargestGrid) return std::nullopt;
    DiggingStageState state{.stageIndex = stageIndex, .width = size, .height = size};
    state.cellKinds.assign(state.CellCount(), static_cast<uint8_t>(Normal));
    state.cellDurability.assign(state.CellCount(), 1);
    state.cellOpened.assign(state.CellCount(), false);

    const auto isInside = [size](const DiggingStageCell& cell) {
        return cell.col >= 0 && cell.col < size && cell.row >= 0 && cell.row < size;
    };
    for (const auto& cell : stage.unbreakable) {
        if (!isInside(cell)) continue;
        state.cellKinds[state.Index(cell.col, cell.row)] = static_cast<uint8_t>(Unbreakable);
        state.cellDurability[state.Index(cell.col, cell.row)] = 0;
    }
    for (const auto& cell : stage.hitCounts) {
        if (!isInside(cell)) continue;
        auto& kind = state.cellKinds[state.Index(cell.col, cell.row)];
        if (kind == static_cast<uint8_t>(Unbreakable)) continue;
        kind = static_cast<uint8_t>(Heavy);
        state.cellDurability[state.Index(cell.col, cell.row)] = static_cast<uint8_t>(std::max(1, cell.hits));
    }

    Placement placement(state, seed);
    for (const auto& element : stage.elements) placement.Bury(element);
    for (const auto& mole : stage.moles) placement.Bury(mole);
    return state;
}

}
