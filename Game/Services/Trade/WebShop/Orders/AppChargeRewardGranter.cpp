#include "Game/Services/Trade/WebShop/Orders/AppChargeRewardGranter.h"

#include <charconv>

#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Game/Services/Foundation/Saves/SaveAfterPurchase.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Services::WebShop::inline Orders {

using Configuration::AppChargeBonusType;
using Configuration::AppChargePriceMode;
using Engine::Task;
using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardContext;
using Services::Rewards::RewardType;
using Velmora::AdditionalPayment::OrderData;

static constexpr const char* BonusKey = "AC | AppChargeBonusProvider";

static constexpr std::string_view TransactionPrefix = "ac_";

std::string GetTransactionId(int64_t orderId) { return std::string(TransactionPrefix) + std::to_string(orderId); }

static int32_t SumCoins(const std::vector<GameRewardEntry>& rewards) {
    int32_t coins = 0;
    for (const GameRewardEntry& reward : rewards) coins += reward.type == RewardType::Coins ? reward.amount : 0;
    return coins;
}

int32_t AppChargeBonusProvider::CalculateBonusAmount(std::string_view productId) const {
    const auto* product = m_products.TryGetProduct(productId);
    if (!product || product->Mode(m_logger) == AppChargePriceMode::PriceOverride || product->bonusValue <= 0) return 0;
    if (product->BonusType(m_logger) == AppChargeBonusType::Absolute) return product->bonusValue;
    const int32_t coins = SumCoins(m_packs.GetPackContent(Purchases::TrimFullProductId(productId)));
    if (coins <= 0) {
        m_logger.Warning(
            "IAP | {0} | ProductId '{1}' is configured for a {2}% bonus, but its base coins amount is unknown - "
            "no bonus will be given",
            BonusKey, productId, product->bonusValue);
        return 0;
    }
    return static_cast<int32_t>((int64_t{coins} * product->bonusValue + 99) / 100);
}

void AppChargeBonusProvider::ApplyBonus(int32_t amount, const std::string& productId, const std::string& placement,
                                        bool showRewardAnimations) {
    if (amount < 1) return;
    const auto& progress = Get<Saves::UserDataService>().Data<Saves::UserProgressData>();
    Get<Services::Rewards::IRewardService>().Give(GameRewardEntry{RewardType::Coins, amount},
                                                  RewardContext{.source = "appcharge_bonus",
                                                                .placement = placement,
                                                                .contentId = productId,
                                                                .levelId = std::to_string(progress.lastOpenedLevelId),
                                                                .deferCoins = showRewardAnimations});
}

void AppChargeRewardGranter::StartPaying(int64_t orderId, std::string_view offerId) {
    const std::string productId = m_products.TryResolveProductId(offerId);
    m_givenOrders.StartPaying(GetTransactionId(orderId), Get<Purchases::IPackContentProvider>().GetPackContent(productId));
}

std::vector<int64_t> AppChargeRewardGranter::GivenOrders() const {
    std::vector<int64_t> given;
    for (const auto& order : m_givenOrders.Data().orders) {
        if (!order.id.starts_with(TransactionPrefix)) continue;
        int64_t id = 0;
        std::from_chars(order.id.data() + TransactionPrefix.size(), order.id.data() + order.id.size(), id);
        given.push_back(id);
    }
    return given;
}

Task<bool> AppChargeRewardGranter::TryGrantAsync(OrderData order, ProductsData offers, bool showRewardScreen) {
    const std::string transactionId = GetTransactionId(order.id);
    if (m_transactions.IsTransactionGranted(transactionId)) {
        m_logger.Debug("IAP | {0} | Transaction '{1}' was already granted, skip", LogKey, transactionId);
        co_return false;
    }
    const std::string productId = m_products.TryResolveProductId(order.product);
    if (productId.empty()) {
        m_logger.Warning("IAP | {0} | Cannot resolve productId from offer '{1}', skip tx '{2}'", LogKey, order.product,
                         transactionId);
        co_return false;
    }
    Rewards rewards = GrantOrder(transactionId, productId, showRewardScreen);
    co_await Saves::SaveAfterPurchase(m_userData, Get<Engine::Frame>(), [&](const std::string& error) {
        m_logger.Error("IAP | {0} | Saving the rewards of tx '{1}' failed: {2}", LogKey, transactionId, error);
    });
    m_transactions.SetProductBought(productId);
    m_transactions.MarkPurchasedOutsideStore(productId);
    m_logger.Information("IAP | {0} | Granted tx '{1}' -> productId '{2}', silent: {3}", LogKey, transactionId, productId,
                         !showRewardScreen);
    m_reporter.ReportCompleted(productId, transactionId, order.storeIdentifierOriginal, offers.FindOffer(order.product),
                               showRewardScreen ? std::move(rewards) : Rewards());
    co_return true;
}

AppChargeRewardGranter::Rewards AppChargeRewardGranter::GrantOrder(const std::string& transactionId,
                                                                   const std::string& productId, bool showRewardScreen) {
    const auto giving = m_givenOrders.UseSeenContents(productId, transactionId);
    const int32_t bonus = m_bonus.CalculateBonusAmount(productId);
    Rewards rewards = BuildRewardsForScreen(productId, bonus);
    m_transactions.MarkTransactionGranted(transactionId, rewards);
    try {
        Give(productId, bonus, showRewardScreen);
    } catch (...) {
        m_transactions.UnmarkTransaction(transactionId);
        throw;
    }
    m_givenOrders.EndPaying(transactionId);
    return rewards;
}

void AppChargeRewardGranter::Give(const std::string& productId, int32_t bonus, bool showRewardScreen) {
    Get<Purchases::CompositePurchaseRewardProcessor>().GiveReward(Purchases::GetFullProductId(productId), GrantPlacement,
                                                                  showRewardScreen);
    // The product is given. From here on, errors are only reported, because throwing would give the order again later.
    const auto& errors = Get<Engine::Frame>().Errors();
    errors.Guard([&] { m_bonus.ApplyBonus(bonus, productId, GrantPlacement, showRewardScreen); });
    errors.Guard([&] { DisableAdsIfNoAdsVariant(productId); });
}

void AppChargeRewardGranter::DisableAdsIfNoAdsVariant(std::string_view productId) {
    if (productId != "noadspack" && productId != "noads") return;
    auto& shop = m_userData.Data<Saves::ShopData>();
    shop.adsRemoved = shop.purchasedMade = true;
    Get<Ads::IAdsServiceProvider>().HideBanner();
}

AppChargeRewardGranter::Rewards AppChargeRewardGranter::BuildRewardsForScreen(std::string_view productId,
                                                                              int32_t bonus) const {
    Rewards rewards = Get<Purchases::IPackContentProvider>().GetPackContent(productId);
    if (bonus < 1) return rewards;
    bool hasCoins = false;
    for (GameRewardEntry& reward : rewards) {
        if (reward.type != RewardType::Coins) continue;
        reward.amount += bonus;
        hasCoins = true;
    }
    if (!hasCoins) rewards.push_back({RewardType::Coins, bonus});
    return rewards;
}

}
