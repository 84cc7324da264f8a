#pragma once

#include <span>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"
#include "Game/Services/Player/Inventory/InventoryService.h"

// Example of how features spend and give items through the inventory. The game does not use this code.
namespace Game::Services::Samples {

class SampleShopFeature : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    bool CanAfford(int32_t cost) const { return m_inventory.HasEnough(Inventory::InventoryElements::Coins, cost); }
    // Takes the coins. The caller must give the hint to the player.
    bool TryPurchaseHint(int32_t cost) {
        return m_inventory.TrySpend(Inventory::InventoryElements::Coins, cost)
            .TrackEvent({.source = "shop", .placement = "shop_popup", .contentId = "booster_hint_pack"})
            .success;
    }
    void GrantLevelReward(int32_t coins) {
        m_inventory.Add(Inventory::InventoryElements::Coins, coins)
            .TrackEvent({.source = "game", .placement = "level_complete", .contentId = "level_reward"});
    }
    void ActivateInfiniteLives(std::chrono::duration<double> duration) {
        m_inventory.SetInfinite(Inventory::InventoryElements::Lives, duration);
    }

private:
    Inventory::InventoryService& m_inventory = Get();
};

class SampleRewardFeature : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void GrantRewards(std::span<const Configuration::NamedReward> rewards) {
        for (const auto& reward : rewards) {
            const auto type = reward.Type();
            const auto* element = type ? Inventory::InventoryService::TryResolve(Engine::NameOf(*type)) : nullptr;
            if (!element) continue;
            Get<Inventory::InventoryService>()
                .Add(*element, reward.amount)
                .TrackEvent({.source = "reward", .placement = "reward_popup", .contentId = reward.type});
        }
    }
};

inline void InstallInventorySample(Engine::Container& container) {
    Register<SampleShopFeature>(container);
    Register<SampleRewardFeature>(container);
}

}
