#pragma once

#include <functional>
#include <span>

#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Services/Foundation/Conditions/ConfigCondition.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Saves {
struct UserProgressData;
}

namespace Game::Services::Conditions {

class ConditionsChecker {
public:
    ConditionsChecker(const Saves::UserProgressData& progress, const Core::IStarterBoosterService& starterBoosters,
                      std::function<bool()> isLivesSystemEnabled, Velmora::Logging::IGlobalLogger& logger);

    // Whether all conditions hold. Conditions without a type are ignored. A condition of an unsupported type never holds.
    bool Matches(std::span<const ConfigCondition> conditions) const;

private:
    bool Matches(const ConfigCondition& condition) const;
    bool IsStarterBoosterAvailable(std::string_view featureId) const;

    const Saves::UserProgressData& m_progress;
    const Core::IStarterBoosterService& m_starterBoosters;
    std::function<bool()> m_isLivesSystemEnabled;
    Velmora::Logging::IGlobalLogger& m_logger;
};

}
