#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

namespace Velmora::Logging {
class ILogger;
}

namespace Game::Services::Configuration {

// The price of continuing a lost level. After each purchase in the same level, the price is multiplied by the
// coefficient and rounded down to a multiple of 10.
struct ContinueGameItemPriceConfig {
    bool forReward = false;  // for watching an ad instead of coins
    int32_t price = 0;
    float coefficient = 0;
    int32_t countOfMultiplay = 0;  // the price rises at most this many times
    RECORD(ContinueGameItemPriceConfig);
};

struct BoosterPricesConfig {
    int32_t boosterHint = 0;
    int32_t boosterUndo = 0;
    int32_t boosterWildJoker = 0;
    RECORD(BoosterPricesConfig);
};

struct LevelMultiplierConfig {
    int32_t levelType = 0;  // value of the enum LevelDifficulty
    float value = 0;
    RECORD(LevelMultiplierConfig);
};

struct LevelRewardMultiplierConfig {
    int32_t baseReward = 0;  // unused
    float defaultMultiplier = 0;
    std::vector<LevelMultiplierConfig> multipliers;
    RECORD(LevelRewardMultiplierConfig);
};

struct SoftCurrencyConfig {
    bool enable = false;
    int32_t startBalance = 0;
    int32_t levelReward = 0;
    int32_t extraMoveCost = 0;  // coins that the player gets for each move left after a win
    // Daily limits of rewarded ads. The first two values are for ads that continue a lost level, the next two for ads
    // that give boosters. If a limit is disabled, the player can pay only with coins, not by watching an ad.
    int32_t rewardLimitAmount = 0;
    bool rewardLimitEnable = false;
    int32_t rewardBoosterLimitAmount = 0;
    bool rewardBoosterLimitEnable = false;
    ContinueGameItemPriceConfig noMovesLeft;  // price of the joker when no move is possible
    ContinueGameItemPriceConfig outOfMoves;   // price of more moves
    BoosterPricesConfig boosterPrices;
    // Price of restoring the stock, if PaidRestoreConfig is enabled. The first restore in a level is free. The second
    // costs `paidRestoreCost`, and each further one costs `paidRestoreAddCost` more than the one before.
    int32_t paidRestoreCost = 0;
    int32_t paidRestoreAddCost = 0;
    bool levelRewardMultiplierEnable = false;
    LevelRewardMultiplierConfig levelRewardMultiplier;
    RECORD(SoftCurrencyConfig);
};

struct SpecialPack {
    bool enable = false;
    std::string id;             // id of a product, or of an offer: "starterpack", "piggybank" or "bd_offer"
    std::string replacePackId;  // part of an id in ShopBlocks::replacementPacks; empty: no replacement
    std::string title;
    int32_t priority = 0;  // the highest is shown first
    RECORD(SpecialPack);
};

struct CoinsPack {
    std::string id;
    int32_t amount = 0;
    std::string tag;
    std::string iconId;
    // Only for the pack that is given for watching an ad. After `claimsPerCycle` claims, it is unavailable for
    // `rechargeSeconds`.
    int32_t rechargeSeconds = 0;
    int32_t claimsPerCycle = 0;
    RECORD(CoinsPack);

    bool IsRewarded() const { return id.find("rewardedcoinpack") != std::string::npos; }
    std::string ToString() const { return "Amount: " + std::to_string(amount) + ", Tag: " + tag + ", ID: " + id; }
};

struct ShopBlocks {
    std::vector<SpecialPack> specialPacks;
    // A special pack can have a replacement. The shop shows the replacement if the special pack is disabled, or if the
    // player has already removed the ads. Exception: if the disabled pack belongs to an offer, the shop shows neither.
    std::vector<SpecialPack> replacementPacks;
    bool noAdsEnable = false;
    bool noAdsBottom = false;
    std::vector<CoinsPack> coinPacks;
    RECORD(ShopBlocks);

    const CoinsPack* TryGetRewardedPack() const;
};

struct ShopConfig {
    bool enable = false;
    int32_t minLevel = 0;
    bool paginator = false;  // shows each special pack on its own page
    ShopBlocks shopBlocks;
    RECORD(ShopConfig);

    // The first replacement pack whose id contains the key. Null if there is none.
    const SpecialPack* GetReplacedPack(std::string_view key) const;
};

struct StorePrice {
    std::string id;
    double usdPrice = 0;
    double appChargeUsdPrice = 0;  // price in the web shop; 0: the same as `usdPrice`
    RECORD(StorePrice);

    double AppChargeUsdPrice() const { return appChargeUsdPrice > 0 ? appChargeUsdPrice : usdPrice; }
};

// Prices in US dollars, for analytics and for the simulated store on desktops. On phones, the player sees the price
// that the store reports.
struct StorePricesConfig {
    std::vector<StorePrice> prices;
    RECORD(StorePricesConfig);
};

struct PackContentConfig {
    std::string packId;  // id of the product
    std::vector<PackContentItemWithCondition> contents;
};

struct NoAdsPackContentConfig : PackContentConfig {
    RECORD(NoAdsPackContentConfig);
};

struct PremiumCoinsPackContentConfig : PackContentConfig {
    RECORD(PremiumCoinsPackContentConfig);
};

enum class AppChargePriceMode : int32_t { Bonus, PriceOverride };
ENUM_NAMES(AppChargePriceMode, Bonus, PriceOverride)

enum class AppChargeBonusType : int32_t { Percent, Absolute };
ENUM_NAMES(AppChargeBonusType, Percent, Absolute)

// Advantage of buying a product in the web shop: a bonus or a lower price.
struct AppChargeProductConfig {
    std::string productId;
    std::string appChargeOfferId;
    std::string mode;
    std::string bonusType;
    int32_t bonusValue = 0;  // in percent or coins, depending on `bonusType`
    RECORD(AppChargeProductConfig);

    // `mode` and `bonusType` as enum values. The texts are case-insensitive. An unknown text is logged, and the first
    // value of the enum is returned.
    AppChargePriceMode Mode(Velmora::Logging::ILogger& logger) const;
    AppChargeBonusType BonusType(Velmora::Logging::ILogger& logger) const;
};

// The web shop, an alternative to paying in the store.
struct AppChargePaymentConfig {
    bool enabled = false;
    std::vector<std::string> allowedCountries;
    std::vector<AppChargeProductConfig> products;
    RECORD(AppChargePaymentConfig);
};

// How often, and for how long, the game asks the web shop whether a payment is confirmed. AppChargePolicy replaces
// invalid values.
struct AlternativePaymentTuningConfig {
    int32_t maxReconcilePasses = 0;
    std::vector<int32_t> confirmationDelaysSeconds;
    float confirmationJitter = 0;  // maximum random change of a delay, as a fraction of the delay
    // The game forgets an unconfirmed payment after this time. The second value applies once the web shop has
    // acknowledged the payment: it has the order and waits for the money.
    int32_t unacknowledgedMarkerTtlMinutes = 0;
    int32_t acknowledgedMarkerTtlMinutes = 0;
    // The game checks the payment again when the player returns. This is the minimum time between two such checks. The
    // second value applies once the web shop has acknowledged the payment.
    int32_t focusIntervalSeconds = 0;
    int32_t acknowledgedFocusIntervalSeconds = 0;
    int32_t initializationAttempts = 0;
    float initializationRetryDelaySeconds = 0;
    RECORD(AlternativePaymentTuningConfig);
};

}
