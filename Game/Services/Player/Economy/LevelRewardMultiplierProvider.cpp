#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"

#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"

#include <algorithm>
#include <cmath>

namespace Game::Services::Economy {

RewardMultiplierResult LevelRewardMultiplierProvider::GetRewardMultiplierResult(MultipliedLevel level) const {
    const int32_t collected = m_coins.Total();
    if (!m_config.levelRewardMultiplierEnable) return {.totalRewardCount = collected};

    const auto difficulty = level == MultipliedLevel::JustPlayed
                                ? m_levels.LevelDifficulty()
                                : m_levels.GetLevelDifficulty(m_userData.Data<Saves::UserProgressData>().currentLevel);
    const auto& [_, usual, multipliers] = m_config.levelRewardMultiplier;
    const auto found =
        std::ranges::find(multipliers, static_cast<int32_t>(difficulty), &Configuration::LevelMultiplierConfig::levelType);
    const float multiplier = found == multipliers.end() ? usual : found->value;
    const auto total = static_cast<int32_t>(std::ceil(multiplier * static_cast<float>(collected)));
    return {.finalRewardCount = total - collected,
            .totalRewardCount = total,
            .multiplier = multiplier,
            .hasMultiplier = multiplier > 1};
}

}
