/*
 * Turns cards on the play stacks golden, one at a time, by a weighted random draw. Placement holds
 * the stacks as one flat list of slots. Each PickSlot recomputes the weights from the golden cards
 * placed so far, draws a slot, and then updates the counts and distances that the next pick
 * depends on. PlaceGoldenCards translates the slot back into a stack and position to find the
 * card.
 */
#include "Game/Core/Levels/GoldenCardHelper.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

namespace Game::Core::Levels::GoldenCardHelper {

namespace {

// Owns the slots from slotsStart up to, but not including, slotsEnd in the flat list. An empty
// stack counts as full, so it does not affect the weights of the others.
struct WeightedCardColumn {
    float weight = 0.0f;
    int slotsStart = 0;
    int slotsEnd = 0;
    int goldenCardCount = 0;

    bool IsFull() const { return goldenCardCount >= slotsEnd - slotsStart; }
};

// One card's place in a play stack.
struct WeightedSlot {
    float weight = 0.0f;
    bool isGolden = false;
    bool isExcluded = false;
    int column = 0;
    int distanceToGolden = 0;  // cards between this one and the nearest golden one, up to `noPenaltyDistanceToGolden`

    bool CanBecomeGolden() const { return !isGolden && !isExcluded; }
};

class Placement {
public:
    Placement(const LevelDto& level, const Parameters& parameters);

    // Makes a slot golden and returns its index, or nullopt if no slot is left.
    std::optional<int> PickSlot(const std::function<float()>& getRandomShare);

    const WeightedSlot& Slot(int slot) const { return m_slots[slot]; }
    // Slot 7 in a column that starts at slot 5 has position 2, which is comparable with
    // positionInContainer.
    int PositionInColumn(int slot) const { return slot - m_columns[m_slots[slot].column].slotsStart; }

private:
    void UpdateWeights();
    std::optional<int> FindSlot(const std::function<float()>& getRandomShare) const;

    // Only a reference, so the parameters must outlive the Placement.
    const Parameters& m_parameters;
    std::vector<WeightedCardColumn> m_columns;
    std::vector<WeightedSlot> m_slots;
};

float Lerp(float a, float b, float t) { return a + (b - a) * t; }

float PenaltyFactor(float strength, float share, float exponent) {
    return Lerp(1.0f - strength, 1.0f, std::clamp(std::pow(share, exponent), 0.0f, 1.0f));
}

Placement::Placement(const LevelDto& level, const Parameters& parameters) : m_parameters(parameters) {
    for (int32_t size : level.layout.playStacksSize) {
        const int start = static_cast<int>(m_slots.size());
        // Starting at the largest distance means no penalty until a golden card lands in the same
        // column.
        m_slots.insert(
            m_slots.end(), size,
            {.column = static_cast<int>(m_columns.size()), .distanceToGolden = parameters.noPenaltyDistanceToGolden});
        m_columns.push_back({.slotsStart = start, .slotsEnd = start + size});
    }
    for (const CardDto& card : level.layout.allCards) {
        if (card.containerType == ContainerType::PlayStack && (card.puzzleId > 0 || card.order > 0)) {
            m_slots.at(m_columns.at(card.containerIdx).slotsStart + card.positionInContainer).isExcluded = true;
        }
    }
}

std::optional<int> Placement::PickSlot(const std::function<float()>& getRandomShare) {
    UpdateWeights();
    const auto picked = FindSlot(getRandomShare);
    if (picked) {
        m_slots[*picked].isGolden = true;
        WeightedCardColumn& column = m_columns[m_slots[*picked].column];
        ++column.goldenCardCount;
        for (int slot = column.slotsStart; slot < column.slotsEnd; ++slot) {
            if (slot != *picked) {
                // Neighbours get 0; slots 2 and 5 have 2 cards between them. The minimum keeps the
                // nearest golden card, and the starting value remains the upper limit.
                m_slots[slot].distanceToGolden = std::min(m_slots[slot].distanceToGolden, std::abs(*picked - slot) - 1);
            }
        }
    }
    return picked;
}

void Placement::UpdateWeights() {
    int smallest = std::numeric_limits<int>::max();
    int largest = 0;
    for (const WeightedCardColumn& column : m_columns) {
        // Full columns are left out, because they cannot be picked and would distort the
        // comparison between the open ones.
        if (!column.IsFull()) {
            smallest = std::min(smallest, column.goldenCardCount);
            largest = std::max(largest, column.goldenCardCount);
        }
    }
    for (WeightedCardColumn& column : m_columns) {
        if (column.IsFull()) {
            column.weight = 0.0f;
        } else {
            // Equal counts give t = 0, which also avoids dividing by zero. With the default
            // parameters, open columns with 0, 1 and 2 golden cards get the weights 1, 0.28 and
            // 0.04.
            const float t = largest == smallest ? 0.0f
                                                : static_cast<float>(column.goldenCardCount - smallest) /
                                                      static_cast<float>(largest - smallest);
            column.weight = PenaltyFactor(m_parameters.columnPenaltyStrength, 1.0f - t, m_parameters.columnPenaltyExponent);
        }
        for (int i = column.slotsStart; i < column.slotsEnd; ++i) {
            WeightedSlot& slot = m_slots[i];
            const float distance =
                static_cast<float>(slot.distanceToGolden) / static_cast<float>(m_parameters.noPenaltyDistanceToGolden);
            slot.weight = slot.CanBecomeGolden()
                              ? column.weight * PenaltyFactor(m_parameters.slotNearGoldenPenalty, distance,
                                                              m_parameters.slotNearGoldenPenaltyExponent)
                              : 0.0f;
        }
    }
}

std::optional<int> Placement::FindSlot(const std::function<float()>& getRandomShare) const {
    float sum = 0.0f;
    for (const WeightedSlot& slot : m_slots) {
        sum += slot.weight;
    }
    if (sum > 0.0f) {
        const float drawn = sum * getRandomShare();
        float total = 0.0f;
        for (size_t i = 0; i < m_slots.size(); ++i) {
            total += m_slots[i].weight;
            // A drawn value of 0 would match a leading slot of weight 0, so the slot must also be
            // allowed to become golden.
            if (m_slots[i].CanBecomeGolden() && drawn <= total) {
                return static_cast<int>(i);
            }
        }
    }
    // Reached when the weights add up to 0, for example with a penalty strength of 1 when only
    // neighbours of golden cards are left. The first allowed slot is taken, so a pick fails only
    // if there is none.
    const auto first = std::ranges::find_if(m_slots, &WeightedSlot::CanBecomeGolden);
    return first == m_slots.end() ? std::nullopt : std::optional(static_cast<int>(first - m_slots.begin()));
}

}

void PlaceGoldenCards(LevelDto& level, int goldenCardAmount, const Parameters& parameters,
                      const std::function<float()>& getRandomShare) {
    if (goldenCardAmount == 0) {
        return;
    }
    // The total counts the picks of this call, so it starts again from zero. An amount of 0 has
    // already returned and leaves the old values alone.
    level.goldenCardLevel = {};
    Placement placement(level, parameters);
    for (int i = 0; i < goldenCardAmount; ++i) {
        const auto slot = placement.PickSlot(getRandomShare);
        if (!slot) {
            break;
        }
        const auto card = std::ranges::find_if(level.layout.allCards, [&](const CardDto& dto) {
            return dto.containerType == ContainerType::PlayStack && dto.containerIdx == placement.Slot(*slot).column &&
                   dto.positionInContainer == placement.PositionInColumn(*slot);
        });
        if (card != level.layout.allCards.end()) {
            card->goldenHealth = GoldenCardEntity::MaxHealth;
        }
        level.gameplay.levelType |= LevelType::GoldenCards;
        ++level.goldenCardLevel.totalGoldenCards;
    }
}

void StripGoldenCards(LevelDto& level) {
    // Covers the cards in all containers, not just the play stacks. The flag and the total must go
    // too, so that the level agrees with its cards.
    for (CardDto& card : level.layout.allCards) {
        card.goldenHealth = 0;
    }
    level.gameplay.levelType &= ~LevelType::GoldenCards;
    level.goldenCardLevel = {};
}

int BonusActivatedGoldenCardCount(const StableArray<GoldenCardEntity>& goldenCards) {
    return static_cast<int>(std::ranges::count_if(goldenCards, &GoldenCardEntity::isBonusActivated));
}

}
