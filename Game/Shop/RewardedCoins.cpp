#include "Game/Shop/RewardedCoins.h"

#include <algorithm>

#include "Engine/Frame/Frame.h"
#include "Game/Services/Connections/Notifications/LocalNotifications.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Game/Services/Player/Economy/CurrencyService.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"

namespace Game::Shop {

using std::chrono::seconds;

RewardedCoins::RewardedCoins(Engine::Container& services) : ServiceUser(services), m_claims(Services()) {}

seconds RewardedCoins::TimeLeft() {
    const auto* pack = Pack();
    auto& taken = m_userData.Data<Services::Saves::ShopData>().lastTimeCoinsForReward;
    if (!pack || taken.IsNever()) return seconds(0);
    const auto passed = std::chrono::floor<seconds>(Get<Engine::Frame>().Clock().UtcNow() - taken.Utc());
    if (passed < -std::chrono::days(1)) {
        // The device's clock was wrong and has been corrected since then. Without this change, the coins would become
        // unavailable again when the wrong time comes near.
        taken = {};
        return seconds(0);
    }
    return std::max(seconds(0), seconds(pack->rechargeSeconds) - passed);
}

void RewardedCoins::Claim(std::string placement) {
    if (Pack() && !IsRecharging() && !m_isClaiming) m_claims.Run(ClaimAsync(std::move(placement)));
}

Engine::Task<> RewardedCoins::ClaimAsync(std::string placement) {
    m_isClaiming = true;
    const Engine::DisposableAction over([this] { m_isClaiming = false; });
    const std::string ad(Engine::NameOf(Services::Ads::RewardedPlacement::shop));
    co_await Get<Services::Ads::IAdsFlowService>().RequestRewardedShowAsync(ad, [&] { Give(placement); });
}

void RewardedCoins::Give(const std::string& placement) {
    const auto* pack = Pack();
    if (!pack) return;
    Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::CoinsWinScreenClip);
    auto& shopData = m_userData.Data<Services::Saves::ShopData>();
    if (++shopData.freePacksInRowCount >= pack->claimsPerCycle) {
        shopData.lastTimeCoinsForReward = Engine::ToLocal(Get<Engine::Frame>().Clock().UtcNow());
        shopData.freePacksInRowCount = 0;
        Get<Services::Notifications::NotificationRequests>().NotificationRescheduleRequested.Fire();
    }
    Get<Services::Economy::CurrencyService>().Add(
        Services::Inventory::InventoryElements::Coins,
        {.amount = pack->amount, .source = "shop_rewarded", .placement = placement});
    m_userData.SavePlayerData();
    Claimed.Fire();
}

}
