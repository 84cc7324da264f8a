#pragma once

#include "Game/OldTown/Rules/MetaConfigMaps.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::OldTown {

class RewardsMapProvider {
public:
    // Throws std::out_of_range for an unknown name.
    Services::Rewards::RewardType GetRewardType(std::string_view name) const;
};

class MetaConfigValidationResult {
public:
    const std::vector<std::string>& Errors() const { return m_errors; }
    bool IsValid() const { return m_errors.empty(); }
    void AddError(std::string text) { m_errors.push_back(std::move(text)); }

private:
    std::vector<std::string> m_errors;
};

class MetaConfigValidator {
public:
    MetaConfigValidationResult Validate(const MetaConfig* config, const RewardsMapProvider& rewards) const;
};

}
