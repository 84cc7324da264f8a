#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Shop {

// The coins in the shop that the player gets for watching an ad. After several claims, they are unavailable for some
// time.
class RewardedCoins : Engine::ServiceUser {
public:
    explicit RewardedCoins(Engine::Container& services);

    Engine::Signal<> Claimed;

    // Null if the configuration does not offer these coins.
    const Services::Configuration::CoinsPack* Pack() const { return m_shop.shopBlocks.TryGetRewardedPack(); }
    std::chrono::seconds TimeLeft();
    bool IsRecharging() { return TimeLeft() > std::chrono::seconds(0); }

    // Shows an ad. If the player has watched it, gives the coins, even if the shop has been closed.
    void Claim(std::string placement);

private:
    Engine::Task<> ClaimAsync(std::string placement);
    void Give(const std::string& placement);

    const Services::Configuration::ShopConfig& m_shop = Get<Services::Configuration::ShopConfig>();
    Services::Saves::UserDataService& m_userData = Get();
    bool m_isClaiming = false;
    Engine::ServiceTasks m_claims;
};

}
