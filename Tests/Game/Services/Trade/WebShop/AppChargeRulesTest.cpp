#include <gmock/gmock.h>

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargeReconciler.h"
#include "Platform/Backend/WebShopOffers.h"

namespace Game::Services::WebShop {
namespace {

using testing::ElementsAre;

TEST(AppChargePolicyTest, InvalidSettingsAreReplacedOrLimited) {
    const AppChargePolicy usual = AppChargePolicy::From({});
    EXPECT_THAT(usual.confirmationDelaysSeconds, ElementsAre(5, 10, 15));
    EXPECT_EQ(usual.unacknowledgedMarkerTtl, std::chrono::minutes(30));
    EXPECT_EQ(usual.confirmationJitter, 0.25f);

    const AppChargePolicy odd = AppChargePolicy::From({.maxReconcilePasses = 99,
                                                       .confirmationDelaysSeconds = {0, -3, 700, 20},
                                                       .confirmationJitter = 1.5f,
                                                       .unacknowledgedMarkerTtlMinutes = 20000,
                                                       .initializationRetryDelaySeconds = 90});
    EXPECT_EQ(odd.maxReconcilePasses, 10);
    EXPECT_THAT(odd.confirmationDelaysSeconds, ElementsAre(600, 20));
    EXPECT_EQ(odd.confirmationJitter, 0.9f);
    EXPECT_EQ(odd.unacknowledgedMarkerTtl, std::chrono::minutes(10080));
    EXPECT_EQ(odd.initializationRetryDelaySeconds, 60);
}

TEST(AppChargePolicyTest, TheDelayBetweenPaymentChecksGrowsAndIsPartlyRandom) {
    const AppChargePolicy policy;
    const std::tuple<int32_t, float, int32_t> delays[] = {{0, 0, 4},  {1, 0, 8},    {2, 0, 11},   {0, 1, 6},  {1, 1, 12},
                                                          {2, 1, 19}, {7, 0.5, 15}, {-1, 0.5, 5}, {0, -3, 4}, {0, 9, 6}};
    for (const auto& [attempt, random, seconds] : delays) {
        EXPECT_EQ(GetConfirmationDelaySeconds(policy, attempt, random), seconds) << attempt << " " << random;
    }
}

TEST(AppChargeOrdersTest, AnOrderMayBeAFewMinutesOlderThanItsCheckoutBecauseClocksDiffer) {
    using namespace std::chrono;
    const auto openedAt = sys_days(2026y / December / 23) + hours(16);
    const AppChargePendingCheckoutSnapshot marker{
        .offerId = "web_pack",
        .checkoutId = 1,
        .openedAtCentiseconds = duration_cast<duration<int64_t, std::centi>>(openedAt.time_since_epoch()).count()};
    // If the creation time of an order is invalid, such as "yesterday", only its offer is compared with the checkout's.
    const std::tuple<const char*, const char*, bool> orders[] = {{"web_pack", "2026-12-23T15:56:00Z", true},
                                                                 {"web_pack", "2026-12-23T15:54:00Z", false},
                                                                 {"web_pack", "2026-12-23 15:54:00", false},
                                                                 {"web_pack", "2026-12-23T17:56:00+02:00", true},
                                                                 {"web_pack", "yesterday", true},
                                                                 {"web_other", "2026-12-23T16:00:00Z", false}};
    for (const auto& [offer, createdAt, isPending] : orders) {
        EXPECT_EQ(IsPendingOrder(&marker, {.product = offer, .createdAt = createdAt}), isPending) << offer << createdAt;
    }
    EXPECT_FALSE(IsPendingOrder(nullptr, {.product = "web_pack"}));
}

TEST(AppChargeOffersTest, TheOffersOfTheBackendHaveTheConfiguredPrices) {
    const auto configs = Configuration::ReadShippedConfiguration();
    const Platform::Backend::World backend{.accounts = Platform::Backend::Accounts({}),
                                           .events = Platform::Backend::EventLog({}),
                                           .webShop = "Assets/Backend/WebShop"};
    EXPECT_EQ(Platform::Backend::ReadOffers(backend).size(), configs.appChargePaymentConfig.products.size());
    for (const auto& product : configs.appChargePaymentConfig.products) {
        const auto offer = Platform::Backend::FindOffer(backend, product.appChargeOfferId);
        const auto price =
            std::ranges::find(configs.storePricesConfig.prices, product.productId, &Configuration::StorePrice::id);
        ASSERT_TRUE(offer && price != configs.storePricesConfig.prices.end()) << product.productId;
        EXPECT_EQ(offer->price, price->AppChargeUsdPrice()) << product.productId;
    }
}

}
}
