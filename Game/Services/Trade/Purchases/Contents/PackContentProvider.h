#pragma once

#include <map>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Conditions/ConditionsChecker.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::Services::Configuration {
struct CoinsPack;
struct PackContentConfig;
struct ShopConfig;
}

namespace Game::Services::Purchases::inline Contents {

class PackContentProviderService : public IPackContentProvider, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Initialize();
    std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view packId, ContentId contentId = {}) const override;
};

class CoinsPackContentSearcher : public IPackContentSearcher {
public:
    explicit CoinsPackContentSearcher(const Configuration::ShopConfig& config) : m_config(config) {}
    bool IsValidFor(std::string_view packId) const override { return Find(packId); }
    std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view packId, ContentId contentId = {}) const override;

private:
    const Configuration::CoinsPack* Find(std::string_view packId) const;

    const Configuration::ShopConfig& m_config;
};

// The product that only removes the ads.
class NoAdsContentSearcher : public IPackContentSearcher {
public:
    bool IsValidFor(std::string_view packId) const override;
    std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view, ContentId = {}) const override {
        return {{Rewards::RewardType::NoAds, 1}};
    }
};

class ConditionalPackContentSearcher : public IPackContentSearcher {
public:
    ConditionalPackContentSearcher(const Configuration::PackContentConfig& config,
                                   const Conditions::ConditionsChecker& checker)
        : m_config(config), m_checker(checker) {}
    void Initialize() override;
    bool IsValidFor(std::string_view packId) const override { return !m_packId.empty() && m_packId == packId; }
    std::vector<Rewards::GameRewardEntry> GetPackContent(std::string_view packId, ContentId contentId = {}) const override;

private:
    const Configuration::PackContentConfig& m_config;
    const Conditions::ConditionsChecker& m_checker;
    std::string m_packId;
    std::vector<Configuration::PackContentItemWithCondition> m_contents;  // sorted by priority, highest first
};

struct NoAdsPackContentSearcher : ConditionalPackContentSearcher {
    using ConditionalPackContentSearcher::ConditionalPackContentSearcher;
};
struct PremiumCoinsPackContentSearcher : ConditionalPackContentSearcher {
    using ConditionalPackContentSearcher::ConditionalPackContentSearcher;
};

void InstallPackContent(Engine::Container& container);

}
