#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

namespace Velmora::Logging {
class ILogger;
}

// Coins, what they buy, and what is sold for money.
namespace Game::Services::Configuration {

// What it costs to go on with a lost level. Each time within the same level it costs more: the price times the coefficient,
// rounded down to tens.
struct ContinueGameItemPriceConfig {
    bool forReward = false;  // for watching an advertisement instead of coins
    int32_t price = 0;
    float coefficient = 0;
    int32_t countOfMultiplay = 0;  // after so many times it gets no dearer
    RECORD(ContinueGameItemPriceConfig);
};

struct BoosterPricesConfig {
    int32_t boosterHint = 0;
    int32_t boosterUndo = 0;
    int32_t boosterWildJoker = 0;
    RECORD(BoosterPricesConfig);
};

struct LevelMultiplierConfig {
    int32_t levelType = 0;  // a LevelDifficulty
    float value = 0;
    RECORD(LevelMultiplierConfig);
};

// Harder levels bring more coins.
struct LevelRewardMultiplierConfig {
    int32_t baseReward = 0;  // not in use
    float defaultMultiplier = 0;
    std::vector<LevelMultiplierConfig> multipliers;
    RECORD(LevelRewardMultiplierConfig);
};

struct SoftCurrencyConfig {
    bool enable = false;
    int32_t startBalance = 0;
    int32_t levelReward = 0;
    int32_t extraMoveCost = 0;  // what a move is worth that is left when the level is won
    // How many advertisements a day continue a level, and how many bring boosters.
    int32_t rewardLimitAmount = 0;
    bool rewardLimitEnable = false;
    int32_t rewardBoosterLimitAmount = 0;
    bool rewardBoosterLimitEnable = false;
    ContinueGameItemPriceConfig noMovesLeft;  // of the joker for a board on which nothing fits
    ContinueGameItemPriceConfig outOfMoves;   // of more moves
    BoosterPricesConfig boosterPrices;
    // Turning the waste over is free once in a level. Then it costs this, and so much more each time.
    int32_t paidRestoreCost = 0;
    int32_t paidRestoreAddCost = 0;
    bool levelRewardMultiplierEnable = false;
    LevelRewardMultiplierConfig levelRewardMultiplier;
    RECORD(SoftCurrencyConfig);
};

struct SpecialPack {
    bool enable = false;
    std::string id;             // of the product, or of what is in it
    std::string replacePackId;  // see ShopConfig::GetReplacedPack
    std::string title;
    int32_t priority = 0;  // the highest comes first
    RECORD(SpecialPack);
};

struct CoinsPack {
    std::string id;
    int32_t amount = 0;
    std::string tag;
    std::string iconId;
    // Of a pack that costs nothing but an advertisement: how long it is away once it has been taken so many times.
    int32_t rechargeSeconds = 0;
    int32_t claimsPerCycle = 0;
    RECORD(CoinsPack);

    bool IsRewarded() const { return id.find("rewardedcoinpack") != std::string::npos; }
    std::string ToString() const { return "Amount: " + std::to_string(amount) + ", Tag: " + tag + ", ID: " + id; }
};

struct ShopBlocks {
    std::vector<SpecialPack> specialPacks;
    std::vector<SpecialPack> replacementPacks;  // may take the place of a special pack
    bool noAdsEnable = false;
    bool noAdsBottom = false;
    std::vector<CoinsPack> coinPacks;
    RECORD(ShopBlocks);

    // The pack for an advertisement, or null.
    const CoinsPack* TryGetRewardedPack() const;
};

struct ShopConfig {
    bool enable = false;
    int32_t minLevel = 0;
    bool paginator = false;  // special packs lie on pages
    ShopBlocks shopBlocks;
    RECORD(ShopConfig);

    // The first replacement whose id contains the key, or null.
    const SpecialPack* GetReplacedPack(std::string_view key) const;
};

struct StorePrice {
    std::string id;
    double usdPrice = 0;
    double appChargeUsdPrice = 0;  // in the web shop, if it is another one there
    RECORD(StorePrice);

    double AppChargeUsdPrice() const { return appChargeUsdPrice > 0 ? appChargeUsdPrice : usdPrice; }
};

// What products cost in dollars, for analytics. Players see the price that the store names.
struct StorePricesConfig {
    std::vector<StorePrice> prices;
    RECORD(StorePricesConfig);
};

struct PackContentConfig {
    std::string packId;  // the product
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

// What is better about a product when it is bought in the web shop: it brings more, or costs less.
struct AppChargeProductConfig {
    std::string productId;
    std::string appChargeOfferId;
    std::string mode;
    std::string bonusType;
    int32_t bonusValue = 0;  // more of it, in percent or in coins
    RECORD(AppChargeProductConfig);

    // In letters of any size. What neither name fits is told to the log and counts as the first one.
    AppChargePriceMode Mode(Velmora::Logging::ILogger& logger) const;
    AppChargeBonusType BonusType(Velmora::Logging::ILogger& logger) const;
};

// The web shop, a second way to pay besides the store.
struct AppChargePaymentConfig {
    bool enabled = false;
    std::vector<std::string> allowedCountries;
    std::vector<AppChargeProductConfig> products;
    RECORD(AppChargePaymentConfig);
};

// How long and how often payments in the web shop are looked after until they are confirmed.
struct AlternativePaymentTuningConfig {
    int32_t maxReconcilePasses = 0;
    std::vector<int32_t> confirmationDelaysSeconds;
    float confirmationJitter = 0;  // the part of a delay by which it may be longer or shorter
    int32_t unacknowledgedMarkerTtlMinutes = 0;
    int32_t acknowledgedMarkerTtlMinutes = 0;
    // When the player comes back to the game, it looks again if the last time is so long ago.
    int32_t focusIntervalSeconds = 0;
    int32_t acknowledgedFocusIntervalSeconds = 0;
    int32_t initializationAttempts = 0;
    float initializationRetryDelaySeconds = 0;
    RECORD(AlternativePaymentTuningConfig);
};

}
