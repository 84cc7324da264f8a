#include "Game/LiveOps/LavaQuest/Board/LavaQuestFormation.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <ranges>

namespace Game::LiveOps::LavaQuest {

using Core::Levels::EmbeddedRandom;

static Vector2 Rotate(Vector2 vector, float degrees) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return {vector.x * std::cos(angle) - vector.y * std::sin(angle),
            vector.x * std::sin(angle) + vector.y * std::cos(angle)};
}

static std::vector<Vector2> SelectRandomSlots(const std::vector<Vector2>& places, int32_t count, int32_t seed) {
    EmbeddedRandom random(seed);
    std::vector<size_t> chosen(places.size());
    std::iota(chosen.begin(), chosen.end(), size_t{0});
    for (size_t i = chosen.size() - 1; i > 0; --i) {
        std::swap(chosen[i], chosen[static_cast<size_t>(random.Next(static_cast<int32_t>(i + 1)))]);
    }
    chosen.resize(static_cast<size_t>(count));
    std::ranges::sort(chosen);
    std::vector<Vector2> slots;
    for (const size_t place : chosen) slots.push_back(places[place]);
    return slots;
}

std::vector<LavaQuestBotSlotAssignment> GetBotPositions(std::vector<Vector2> places, int32_t count, int32_t seed) {
    std::vector<LavaQuestBotSlotAssignment> bots(static_cast<size_t>(std::max(count, 0)));
    if (bots.empty() || places.empty()) return bots;
    if (places.size() > bots.size()) places = SelectRandomSlots(places, count, seed);
    // Numbers the bots from the back to the front.
    int32_t order = 0;
    for (size_t place = places.size(); place-- > 0;) {
        const size_t sharing = (bots.size() - place + places.size() - 1) / places.size();
        for (size_t i = sharing; i-- > 0;) bots[place + i * places.size()] = {places[place], order++};
    }
    return bots;
}

Vector2 LavaQuestIconDropZone::GetClosestPoint(Vector2 point) const {
    const Vector2 local = Rotate(point - center, -rotation);
    return center +
           Rotate({std::clamp(local.x, -size.x / 2, size.x / 2), std::clamp(local.y, -size.y / 2, size.y / 2)}, rotation);
}

Vector2 LavaQuestIconDropZone::GetRandomPoint(EmbeddedRandom& random) const {
    const auto draw = [&] { return 2.0 * random.Next() / std::numeric_limits<int32_t>::max() - 1; };
    const double x = draw(), y = draw();
    return center + Rotate({static_cast<float>(size.x / 2 * x), static_cast<float>(size.y / 2 * y)}, rotation);
}

Vector2 SelectDropPosition(std::span<const LavaQuestIconDropZone> zones, EmbeddedRandom& random, Vector2 from,
                           float tieBreak) {
    if (zones.empty()) return from;
    const auto distance = [&](const auto& zone) { return Engine::Math::Distance(zone.GetClosestPoint(from), from); };
    const float nearest = std::ranges::min(zones | std::views::transform(distance));
    std::vector<const LavaQuestIconDropZone*> candidates;
    for (const auto& zone : zones) {
        if (distance(zone) <= nearest + tieBreak) candidates.push_back(&zone);
    }
    return candidates[static_cast<size_t>(random.Next(static_cast<int32_t>(candidates.size())))]->GetRandomPoint(random);
}

Vector2 GetArcPosition(int32_t index, int32_t total, Vector2 center, Vector2 radius) {
    constexpr float MaxSpan = 150, Step = 21, Middle = -90;
    if (total < 2) return center + Vector2{0, -radius.y};
    const float last = static_cast<float>(total - 1);
    const float angle = Middle + (static_cast<float>(index) - last / 2) * std::min(Step, MaxSpan / last);
    return center + Vector2{radius.x * std::cos(angle * std::numbers::pi_v<float> / 180),
                            radius.y * std::sin(angle * std::numbers::pi_v<float> / 180)};
}

}
