#pragma once

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Services/Trade/Purchases/Contents/IPurchaseRewardProcessor.h"

namespace Game::Shop {

// An offer that gives the rewards of its own products. ShopRewardProcessor skips these products.
class IShopProductExcluder {
public:
    virtual ~IShopProductExcluder() = default;
    // `productId` is the id without the prefix for the store.
    virtual bool Excludes(std::string_view productId) const = 0;
};

using Services::Purchases::IPackContentProvider;
using Services::Purchases::IPurchaseRewardProcessor;

class ShopRewardProcessor : public IPurchaseRewardProcessor {
public:
    ShopRewardProcessor(const Services::Saves::UserDataService& userData, const IPackContentProvider& packs,
                        Services::Rewards::IRewardService& rewards, std::vector<IShopProductExcluder*> excluders)
        : m_userData(userData), m_packs(packs), m_rewards(rewards), m_excluders(std::move(excluders)) {}

    bool GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) override;

private:
    const Services::Saves::UserDataService& m_userData;
    const IPackContentProvider& m_packs;
    Services::Rewards::IRewardService& m_rewards;
    std::vector<IShopProductExcluder*> m_excluders;
};

}
