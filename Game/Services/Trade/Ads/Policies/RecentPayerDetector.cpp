#include "Game/Services/Trade/Ads/Policies/RecentPayerDetector.h"

#include <algorithm>

#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Services::Ads::inline Policies {

bool PurchaseHistoryQuery::HasEverBoughtNonAdsProduct() {
    constexpr std::string_view NoAdsShortId = Purchases::TrimFullProductId(Catalogues::IAPProductsConstants::NoAdsKey);
    return m_hasEverBoughtNonAdsProduct =
               m_hasEverBoughtNonAdsProduct ||
               std::ranges::any_of(Get<Catalogues::IAPStorageDataProvider>().GetItems(), [&](const auto& item) {
                   const std::string id = item.ShortProductId();
                   return id != NoAdsShortId && Get<Purchases::IAPTransactionsRepository>().IsProductBought(id);
               });
}

bool RecentPayerDetector::IsRecentPayer(int32_t windowDays) {
    const auto& shop = m_userData.Data<Saves::ShopData>();
    const auto now = m_serverTime.SyncedUtcTime();
    return windowDays > 0 && shop.purchasedMade && now &&
           *now - shop.lastTimePurchased.Utc() <= std::chrono::days(windowDays) && m_history.HasEverBoughtNonAdsProduct();
}

}
