#pragma once

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Services/Trade/Purchases/Contents/IPurchaseRewardProcessor.h"
#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargePurchaseReporter.h"

namespace Game::Services::WebShop::inline Orders {

// By which it is remembered that an order was given, beside the transactions of the store.
std::string GetTransactionId(int64_t orderId);

// The coins that come on top of what is bought in the web shop.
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

// Gives what was paid for in the web shop, once: the player has it and it is noted as given, and both are saved in one step.
class AppChargeRewardGranter : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // The player is about to pay: what they see now is what they have to get.
    void StartPaying(int64_t orderId, std::string_view offerId);
    // The latest orders that the player has got.
    std::vector<int64_t> GivenOrders() const;

    // Whether the order was given now. Throws if it could not be, and then the next call tries again. Ends when it is on the disk
    // that the player has it; nobody may call it for the same order before.
    Engine::Task<bool> TryGrantAsync(Velmora::AdditionalPayment::OrderData order, ProductsData offers,
                                     bool showRewardScreen);

private:
    using Rewards = std::vector<Services::Rewards::GameRewardEntry>;

    // Gives it, and notes that. What it has brought.
    Rewards Open(const std::string& transactionId, const std::string& productId, bool showRewardScreen);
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
