#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Shop {

// The coins that cost an advertisement. Once they have been taken several times in a row, they need a while to come back.
class RewardedCoins : Engine::ServiceUser {
public:
    explicit RewardedCoins(Engine::Container& services);

    // They were taken, and may be away now.
    Engine::Signal<> Claimed;

    // Null if configuration knows none.
    const Services::Configuration::CoinsPack* Pack() const { return m_shop.shopBlocks.TryGetRewardedPack(); }
    // Until they are back.
    std::chrono::seconds TimeLeft() const;
    bool IsRecharging() const { return TimeLeft() > std::chrono::seconds(0); }

    // Shows an advertisement. Whoever has watched it is paid, whatever has become of the shop.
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
