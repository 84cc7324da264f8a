#include "Game/LiveOps/LavaQuest/LavaQuestBots.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>

#include "Game/Core/Levels/EmbeddedRandom.h"

namespace Game::LiveOps::LavaQuest {

using Core::Levels::EmbeddedRandom;

// ---- Number of bots

namespace {

constexpr int32_t AnimationSeedOffset = 999983;

// Hashes the seed, so that neighbouring steps get unrelated values. The unsigned overflow and the shift that keeps the
// sign are intended.
int32_t MixSeed(int32_t seed, int32_t step) {
    const auto fold = [](uint32_t x) { return x ^ static_cast<uint32_t>(static_cast<int32_t>(x) >> 16); };
    const uint32_t sum = static_cast<uint32_t>(seed) + static_cast<uint32_t>(step);
    return static_cast<int32_t>(fold(fold(fold(sum) * 73244475u) * 73244475u));
}

int32_t SeedOf(int32_t seed, int32_t step) {
    return EmbeddedRandom(MixSeed(seed, step)).Next(1, std::numeric_limits<int32_t>::max());
}

LavaQuestBotsDataAtStep At(int32_t step, int32_t count, int32_t seed) {
    return {.step = step,
            .totalAmount = count,
            .iconSeed = SeedOf(seed, step),
            .animationSeed = SeedOf(seed, step + AnimationSeedOffset)};
}

// Returns the settings of the first stage for which `has` returns true. Searches from `stage` to the last stage, and
// then from the first one on.
template <class Has>
const LavaQuestStageSettingsSaveData* FindStage(const std::vector<LavaQuestStageSettingsSaveData>& stages, int32_t stage,
                                                Has has) {
    const size_t first = static_cast<size_t>(std::max(stage, 0));
    for (size_t i = 0; i < stages.size(); ++i) {
        const auto& settings = stages[(first + i) % stages.size()];
        if (has(settings)) return &settings;
    }
    return nullptr;
}

struct Bounds {
    int32_t min;
    int32_t max;
};
Bounds DropBounds(const StageDropFractionRange& range, int32_t remaining) {
    const auto share = [&](float fraction) {
        const float bots = std::floor(fraction * static_cast<float>(remaining));
        return static_cast<int32_t>(std::clamp(bots, 0.0f, static_cast<float>(remaining)));
    };
    return {share(range.minFraction), std::max(share(range.minFraction), share(range.maxFraction))};
}

// Checks whether a number of bots at a step can still be reduced to exactly the target.
class Feasibility {
public:
    Feasibility(std::span<const StageDropFractionRange> ranges, int32_t target) : m_ranges(ranges), m_target(target) {}

    bool CanFinish(size_t step, int32_t remaining) {
        if (remaining < m_target || step == m_ranges.size()) return remaining >= m_target;
        const auto [known, isNew] = m_answers.try_emplace({step, remaining}, false);
        if (isNew) {
            const Bounds bounds = DropBounds(m_ranges[step], remaining);
            for (int32_t drop = bounds.min; drop <= bounds.max && !known->second; ++drop) {
                known->second = CanFinish(step + 1, remaining - drop);
            }
        }
        return known->second;
    }

private:
    const std::span<const StageDropFractionRange> m_ranges;
    const int32_t m_target;
    std::map<std::pair<size_t, int32_t>, bool> m_answers;
};

std::vector<int32_t> SpreadEvenly(int32_t drops, int32_t steps) {
    std::vector<int32_t> spread(static_cast<size_t>(steps), drops / steps);
    for (int32_t i = 0; i < drops % steps; ++i) ++spread[static_cast<size_t>(i)];
    return spread;
}

}

std::optional<std::vector<int32_t>> SimulateDropouts(int32_t count, int32_t target,
                                                     std::span<const StageDropFractionRange> ranges,
                                                     const std::function<int32_t(int32_t)>& random) {
    Feasibility ways(ranges, target);
    if (!ways.CanFinish(0, count)) return std::nullopt;
    std::vector<int32_t> drops;
    for (size_t step = 0; step < ranges.size(); ++step) {
        const Bounds bounds = DropBounds(ranges[step], count);
        std::vector<int32_t> candidates;
        for (int32_t drop = bounds.min; drop <= bounds.max; ++drop) {
            if (ways.CanFinish(step + 1, count - drop)) candidates.push_back(drop);
        }
        drops.push_back(candidates[static_cast<size_t>(random(static_cast<int32_t>(candidates.size())))]);
        count -= drops.back();
    }
    drops.push_back(count - target);
    return drops;
}

std::vector<LavaQuestBotsDataAtStep> BuildBotsData(const LavaQuestEventDomainSaveData& event, int32_t stage, int32_t seed,
                                                   Velmora::Logging::IGlobalLogger& logger) {
    if (!event.botsSettings || event.maxSteps <= 0) return {};
    EmbeddedRandom random(seed);
    int32_t count = std::max(event.botsSettings->totalBotsAmount, 0);

    int32_t target = 0;
    if (const auto* settings =
            FindStage(event.stageSettings, stage, [](const auto& s) { return s.botsAtFinal.has_value(); })) {
        const auto [min, max] = std::minmax(settings->botsAtFinal->minAmount, settings->botsAtFinal->maxAmount);
        target = std::clamp(min == max ? min : random.Next(min, max + 1), 0, count);
    }
    std::vector<StageDropFractionRange> ranges(static_cast<size_t>(event.maxSteps - 1));
    if (const auto* settings = FindStage(event.stageSettings, stage, [](const auto& s) { return !s.botsDrop.empty(); })) {
        for (size_t step = 0; step < ranges.size(); ++step) {
            const auto& row = settings->botsDrop[std::min(step, settings->botsDrop.size() - 1)];
            const auto [min, max] = std::minmax(row.minPercentage, row.maxPercentage);
            ranges[step] = {min, max};
        }
    }
    auto drops = SimulateDropouts(count, target, ranges, [&](int32_t below) { return random.Next(below); });
    if (!drops) {
        logger.Warning(
            "[EventBotDropoutSimulator] No feasible bot dropout path for initialCount={0}, targetRemaining={1}, "
            "stageCount={2}, intermediateStageCount={3}. Falling back to an even distribution.",
            count, target, event.maxSteps, ranges.size());
        drops = SpreadEvenly(count - target, event.maxSteps);
    }

    std::vector<LavaQuestBotsDataAtStep> bots{At(0, count, seed)};
    for (const int32_t drop : *drops) bots.push_back(At(bots.back().step + 1, count -= drop, seed));
    return bots;
}

// ---- Visible bots

static const LavaQuestBotsDataAtStep* Find(std::span<const LavaQuestBotsDataAtStep> bots, int32_t step) {
    const auto found = std::ranges::find(bots, step, &LavaQuestBotsDataAtStep::step);
    return found == bots.end() ? nullptr : &*found;
}

int32_t CountBots(std::span<const LavaQuestBotsDataAtStep> bots, int32_t step) {
    if (bots.empty()) return 0;
    const auto* found = Find(bots, step);
    return std::max((found ? *found : bots.back()).totalAmount, 0);
}

int32_t AnimationSeed(std::span<const LavaQuestBotsDataAtStep> bots, int32_t step) {
    const auto* found = Find(bots, step);
    return found ? found->animationSeed : 0;
}

int32_t CountIcons(const LavaQuestBotsSettingsSaveData& settings, int32_t bots) {
    return std::max(std::min(settings.botIconsAmount, bots), 0);
}

int32_t CountFallingIcons(const LavaQuestBotsSettingsSaveData& settings, int32_t before, int32_t after) {
    const int32_t drops = before - after, shown = CountIcons(settings, before);
    if (drops < 1 || shown < 1) return 0;
    int32_t falling = shown - after;
    if (settings.botIconsAmount < after) {
        // More bots are left than icons are visible, so the settings define how many icons fall.
        const auto row = std::ranges::find_if(settings.botsDropVisualMap, [&](const auto& range) {
            return range.minDropsAmount <= drops && drops <= range.maxDropsAmount;
        });
        falling = row == settings.botsDropVisualMap.end() ? 0 : row->iconDropsAmount;
    }
    return std::clamp(falling, 0, shown - std::min(after, 1));
}

std::vector<int32_t> ChooseIcons(const LavaQuestBotsSettingsSaveData& settings,
                                 std::span<const LavaQuestBotsDataAtStep> bots, int32_t passedSteps, int32_t faceCount) {
    std::vector<int32_t> icons;
    if (bots.empty() || faceCount <= 0) return icons;
    // Prefers faces that are used less often.
    const auto fill = [&](int32_t count, int32_t seed) {
        EmbeddedRandom random(seed);
        std::vector<int32_t> uses(static_cast<size_t>(faceCount));
        const auto usesOf = [&](int32_t icon) -> int32_t& { return uses[static_cast<size_t>(icon)]; };
        for (const int32_t icon : icons) ++usesOf(icon);
        while (static_cast<int32_t>(icons.size()) < count) {
            int32_t icon = random.Next(faceCount);
            for (int attempt = 1; attempt < 3; ++attempt) {
                const int32_t other = random.Next(faceCount);
                if (usesOf(other) < usesOf(icon)) icon = other;
            }
            ++usesOf(icon);
            icons.push_back(icon);
        }
    };
    fill(CountIcons(settings, bots[0].totalAmount), bots[0].iconSeed);
    for (int32_t step = 1; step <= passedSteps && step < static_cast<int32_t>(bots.size()); ++step) {
        const auto& now = bots[static_cast<size_t>(step)];
        const int32_t before = bots[static_cast<size_t>(step - 1)].totalAmount;
        const int32_t shown = CountIcons(settings, now.totalAmount);
        const bool isCrowd = settings.botIconsAmount < now.totalAmount;
        const int32_t replaced = isCrowd ? std::min(CountFallingIcons(settings, before, now.totalAmount), shown) : 0;
        icons.resize(static_cast<size_t>(std::min(shown - replaced, static_cast<int32_t>(icons.size()))));
        fill(shown, now.iconSeed);
    }
    return icons;
}

}
