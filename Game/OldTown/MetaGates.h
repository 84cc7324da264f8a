#pragma once

#include "Game/OldTown/MetaService.h"
#include "Game/Services/Foundation/Configuration/Switched.h"

// The interface of the old town for the rest of the game. Get it as `Switched<IMetaService>`, which checks the feature
// flag at every call.
namespace Game::OldTown {

using Services::Configuration::Switched;

class IMetaService {
public:
    virtual ~IMetaService() = default;
    virtual bool IsStarsHoodCounterEnabled() const = 0;
    virtual Task<> InitializeAsync() = 0;
    // Show and hide the active scene behind the menu.
    virtual Task<> TryShowMetaAsync() = 0;
    virtual Task<> TryHideMetaAsync() = 0;
    virtual Task<> OpenNextSceneAsync() = 0;
    virtual Task<> AddStarsAsync(int32_t amount) = 0;
    virtual Task<> PurchaseObjectAsync(ObjectKey key) = 0;
    virtual bool TryGetUnclaimedRewards(std::vector<XpRoadRewardsConfig>& rewards) const = 0;
    virtual Task<> AddClaimedRewardsAsync(XpRoadRewardsConfig rewards) = 0;
};

class MetaServiceEnable : public IMetaService, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    bool IsStarsHoodCounterEnabled() const override { return true; }
    Task<> InitializeAsync() override { return m_service.InitializeAsync(); }
    Task<> TryShowMetaAsync() override;
    Task<> TryHideMetaAsync() override;
    Task<> OpenNextSceneAsync() override { return m_service.OpenNextSceneAsync(); }
    Task<> AddStarsAsync(int32_t amount) override { return m_service.AddStarsAsync(amount); }
    Task<> PurchaseObjectAsync(ObjectKey key) override { return m_service.PurchaseObjectAsync(std::move(key)); }
    bool TryGetUnclaimedRewards(std::vector<XpRoadRewardsConfig>& rewards) const override {
        return m_service.TryGetUnclaimedRewards(rewards);
    }
    Task<> AddClaimedRewardsAsync(XpRoadRewardsConfig rewards) override {
        return m_service.AddClaimedRewardsAsync(std::move(rewards));
    }

private:
    MetaService& m_service = Get();
};

class MetaServiceDisable : public IMetaService {
public:
    bool IsStarsHoodCounterEnabled() const override { return false; }
    Task<> InitializeAsync() override { co_return; }
    Task<> TryShowMetaAsync() override { co_return; }
    Task<> TryHideMetaAsync() override { co_return; }
    Task<> OpenNextSceneAsync() override { co_return; }
    Task<> AddStarsAsync(int32_t) override { co_return; }
    Task<> PurchaseObjectAsync(ObjectKey) override { co_return; }
    bool TryGetUnclaimedRewards(std::vector<XpRoadRewardsConfig>& rewards) const override {
        rewards.clear();
        return false;
    }
    Task<> AddClaimedRewardsAsync(XpRoadRewardsConfig) override { co_return; }
};

}
