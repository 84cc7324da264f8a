#pragma once

#include "Game/OldTown/Rules/MetaConfigMaps.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::OldTown {

// What the rewards of the old town's configuration are called elsewhere.
class IRewardsMapProvider {
public:
    virtual ~IRewardsMapProvider() = default;
    // Throws std::out_of_range for a name that it does not know.
    virtual Services::Rewards::RewardType GetRewardType(std::string_view name) const = 0;
};

class RewardsMapProvider : public IRewardsMapProvider {
public:
    Services::Rewards::RewardType GetRewardType(std::string_view name) const override;
};

// Every mistake in a configuration, in the order in which it was found.
class MetaConfigValidationResult {
public:
    const std::vector<std::string>& Errors() const { return m_errors; }
    bool IsValid() const { return m_errors.empty(); }
    void AddError(std::string text) { m_errors.push_back(std::move(text)); }

private:
    std::vector<std::string> m_errors;
};

class IMetaConfigValidator {
public:
    virtual ~IMetaConfigValidator() = default;
    virtual MetaConfigValidationResult Validate(const MetaConfig* config, const IRewardsMapProvider& rewards) const = 0;
};

class MetaConfigValidator : public IMetaConfigValidator {
public:
    MetaConfigValidationResult Validate(const MetaConfig* config, const IRewardsMapProvider& rewards) const override;
};

}
