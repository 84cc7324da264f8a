#include "Game/LiveOps/Digging/Screen/SandVariants.h"

#include <optional>

#include "Game/LiveOps/Digging/Ground/DiggingStageBuilder.h"

namespace Game::LiveOps::Digging::inline Screen {

namespace {

class SandVariants {
public:
    SandVariants(const DiggingStageState& state, int32_t count)
        : variants(state.CellCount()), m_state(state), m_count(count) {}

    std::vector<int32_t> variants;

    void Mix() {
        constexpr uint32_t StagePrime = 73856093, CellPrime = 19349663;
        for (size_t cell = 0; cell < variants.size(); ++cell) {
            const uint32_t mixed =
                (static_cast<uint32_t>(cell + 1) * CellPrime) ^ (static_cast<uint32_t>(m_state.stageIndex) * StagePrime);
            variants[cell] = static_cast<int32_t>(mixed % static_cast<uint32_t>(m_count));
        }
    }

    template <class Partner>
    void BreakMirrorSymmetry(Partner partnerOf) {
        std::optional<size_t> first;
        for (int32_t y = 0; y < m_state.height; ++y) {
            for (int32_t x = 0; x < m_state.width; ++x) {
                const size_t cell = m_state.Index(x, y), partner = partnerOf(x, y);
                if (cell >= partner || !IsSand(cell) || !IsSand(partner)) continue;
                if (variants[cell] != variants[partner]) return;
                if (!first) first = cell;
            }
        }
        if (first) variants[*first] = (variants[*first] + 1) % m_count;
    }

    // Changes one cell in each line whose cells of sand all have the same variant. Lines are rows or columns. `cellAt`
    // returns the index of a cell from its line and its place in the line.
    template <class CellAt>
    void BreakUniformLines(int32_t lines, int32_t length, CellAt cellAt) {
        for (int32_t line = 0; line < lines; ++line) {
            const auto place = FindPlaceToChange(line, length, cellAt);
            if (!place) continue;
            const int32_t neighbour = line + 1 < lines ? line + 1 : line - 1;
            auto& variant = variants[cellAt(line, *place)];
            variant = PickCrossVariant(variant, neighbour < 0 ? -1 : variants[cellAt(neighbour, *place)]);
        }
    }

private:
    // A stone that needs only one more tap looks like sand.
    bool IsSand(size_t cell) const {
        return m_state.cellKinds[cell] != static_cast<uint8_t>(DiggingCellKind::Unbreakable) &&
               m_state.cellDurability[cell] < 2;
    }

    // Returns the place of the cell that BreakUniformLines changes, if possible not at the edge. Empty if the line
    // already has different variants, or fewer than two cells of sand.
    template <class CellAt>
    std::optional<int32_t> FindPlaceToChange(int32_t line, int32_t length, CellAt cellAt) const {
        std::optional<int32_t> chosen;
        int32_t found = 0, look = 0;
        for (int32_t place = 0; place < length; ++place) {
            const size_t cell = cellAt(line, place);
            if (!IsSand(cell)) continue;
            if (found++ > 0 && variants[cell] != look) return std::nullopt;
            look = variants[cell];
            if (!chosen || (place > 0 && place < length - 1)) chosen = place;
        }
        return found < 2 ? std::nullopt : chosen;
    }

    int32_t PickCrossVariant(int32_t own, int32_t neighbour) const {
        for (int32_t variant = 0; variant < m_count; ++variant) {
            if (variant != own && variant != neighbour) return variant;
        }
        return (own + 1) % m_count;
    }

    const DiggingStageState& m_state;
    const int32_t m_count;
};

}

std::vector<int32_t> ComputeVariantIndices(const DiggingStageState& state, int32_t count) {
    SandVariants sand(state, count);
    if (count < 2) return sand.variants;
    sand.Mix();
    sand.BreakMirrorSymmetry([&](int32_t x, int32_t y) { return state.Index(state.width - 1 - x, y); });
    sand.BreakMirrorSymmetry([&](int32_t x, int32_t y) { return state.Index(x, state.height - 1 - y); });
    sand.BreakUniformLines(state.width, state.height, [&](int32_t x, int32_t y) { return state.Index(x, y); });
    sand.BreakUniformLines(state.height, state.width, [&](int32_t y, int32_t x) { return state.Index(x, y); });
    return sand.variants;
}

}
