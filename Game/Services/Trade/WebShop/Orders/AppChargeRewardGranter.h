#pragma once

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Services/Trade/Purchases/Contents/IPurchaseRewardProcessor.h"
#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargePurchaseReporter.h"

namespace Game::Services::WebShop::inline Orders {

// The id of a web shop order in Purchases::GivenOrders, such as "ac_12".
std::string GetTransactionId(int64_t orderId);

// The extra coins for buying a product in the web shop.
class AppChargeBonusProvider : public IAppChargeBonusProvider, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    int32_t CalculateBonusAmount(std::string_view productId) const override;
    void ApplyBonus(int32_t amount, const std::string& productId, const std::string& placement, bool showRewardAnimations);

private:
    const IAppChargeOfferProductMapper& m_products = Get();
    const Purchases::IPackContentProvider& m_packs = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

// Gives the rewards of paid web shop orders, each order once. The rewards and the order's id are saved in one step.
class AppChargeRewardGranter : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Stores the current contents of the product, because they may change before the order is paid.
    void StartPaying(int64_t orderId, std::string_view offerId);
    // The ids of the latest orders that were given.
    std::vector<int64_t> GivenOrders() const;

    // Returns whether this call gave the rewards. Throws if giving them fails; the order can then be tried again. Ends
    // when the rewards are saved.
    Engine::Task<bool> TryGrantAsync(Velmora::AdditionalPayment::OrderData order, ProductsData offers,
                                     bool showRewardScreen);

private:
    static constexpr const char* LogKey = "AC | AppChargeRewardGranter";

    using Rewards = std::vector<Services::Rewards::GameRewardEntry>;

    Rewards GrantOrder(const std::string& transactionId, const std::string& productId, bool showRewardScreen);
    void Give(const std::string& productId, int32_t bonus, bool showRewardScreen);
    void DisableAdsIfNoAdsVariant(std::string_view productId);
    Rewards BuildRewardsForScreen(std::string_view productId, int32_t bonus) const;

    Purchases::IAPTransactionsRepository& m_transactions = Get();
    Purchases::GivenOrders& m_givenOrders = Get();
    const IAppChargeOfferProductMapper& m_products = Get();
    AppChargeBonusProvider& m_bonus = Get();
    AppChargePurchaseReporter& m_reporter = Get();
    Saves::UserDataService& m_userData = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

}
