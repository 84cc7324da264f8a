#include "Game/Services/Foundation/Conditions/ConditionsChecker.h"

#include <algorithm>

#include "Game/Services/Foundation/Saves/Records/Progress.h"

namespace Game::Services::Conditions {

RECORD_MEMBERS(ConfigCondition, "Game.Services.Conditions.ConfigCondition", type, level, featureId)

ConditionsChecker::ConditionsChecker(const Saves::UserProgressData& progress,
                                     const Core::IStarterBoosterService& starterBoosters,
                                     std::function<bool()> isLivesSystemEnabled, Velmora::Logging::IGlobalLogger& logger)
    : m_progress(progress), m_starterBoosters(starterBoosters), m_isLivesSystemEnabled(std::move(isLivesSystemEnabled)),
      m_logger(logger) {}

bool ConditionsChecker::Matches(std::span<const ConfigCondition> conditions) const {
    return std::ranges::all_of(conditions, [this](const ConfigCondition& condition) { return Matches(condition); });
}

bool ConditionsChecker::Matches(const ConfigCondition& condition) const {
    switch (condition.type) {
        case ConditionType::None:
            m_logger.Error("Type of condition is None, skip it");
            return true;
        case ConditionType::MinLevel:
            return m_progress.currentLevel + 1 > condition.level;
        case ConditionType::FeatureActive:
            return condition.featureId == "LivesSystem" && m_isLivesSystemEnabled();
        case ConditionType::StarterBoosterAvailable:
            return IsStarterBoosterAvailable(condition.featureId);
        default:
            m_logger.Error("Can not find condition checker for {0}, return false at check", condition.type);
            return false;
    }
}

bool ConditionsChecker::IsStarterBoosterAvailable(std::string_view featureId) const {
    const int32_t level = m_progress.currentLevel + 1;
    if (featureId == "Magnet") return m_starterBoosters.IsBoosterAvailable(Core::BoosterType::Magnet, level);
    if (featureId == "Hammer") return m_starterBoosters.IsBoosterAvailable(Core::BoosterType::Hammer, level);
    return false;
}

}
