/*
 * Lists the fields of the price, shop and payment records and answers a few questions about them.
 * The pack lookups walk a list in its configured order and return a pointer to the first match, or
 * null. The web shop settings keep their mode and bonus type as plain text. That text becomes an
 * enum value on each call of the accessor, so a wrong text is logged each time it is asked for,
 * not once.
 */
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"

#include <algorithm>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Configuration {

// NoAdsPackContentConfig and PremiumCoinsPackContentConfig name `packId` and `contents`
// themselves, although both inherit these fields from PackContentConfig, which has no list of its
// own.
RECORD_MEMBERS(ContinueGameItemPriceConfig, "Game.Services.Configuration.ContinueGameItemPriceConfig", forReward, price,
               coefficient, countOfMultiplay)
RECORD_MEMBERS(BoosterPricesConfig, "Game.Services.Configuration.BoosterPricesConfig", boosterHint, boosterUndo,
               boosterWildJoker)
RECORD_MEMBERS(LevelMultiplierConfig, "Game.Services.Configuration.LevelMultiplierConfig", levelType, value)
RECORD_MEMBERS(LevelRewardMultiplierConfig, "Game.Services.Configuration.LevelRewardMultiplierConfig", baseReward,
               defaultMultiplier, multipliers)
RECORD_MEMBERS(SoftCurrencyConfig, "Game.Services.Configuration.SoftCurrencyConfig", enable, startBalance, levelReward,
               extraMoveCost, rewardLimitAmount, rewardLimitEnable, rewardBoosterLimitAmount, rewardBoosterLimitEnable,
               noMovesLeft, outOfMoves, boosterPrices, paidRestoreCost, paidRestoreAddCost, levelRewardMultiplierEnable,
               levelRewardMultiplier)
RECORD_MEMBERS(SpecialPack, "Game.Services.Configuration.SpecialPack", enable, id, replacePackId, title, priority)
RECORD_MEMBERS(CoinsPack, "Game.Services.Configuration.CoinsPack", id, amount, tag, iconId, rechargeSeconds, claimsPerCycle)
RECORD_MEMBERS(ShopBlocks, "Game.Services.Configuration.ShopBlocks", specialPacks, replacementPacks, noAdsEnable,
               noAdsBottom, coinPacks)
RECORD_MEMBERS(ShopConfig, "Game.Services.Configuration.ShopConfig", enable, minLevel, paginator, shopBlocks)
RECORD_MEMBERS(StorePrice, "Game.Services.Configuration.StorePrice", id, usdPrice, appChargeUsdPrice)
RECORD_MEMBERS(StorePricesConfig, "Game.Services.Configuration.StorePricesConfig", prices)
RECORD_MEMBERS(NoAdsPackContentConfig, "Game.Services.Configuration.NoAdsPackContentConfig", packId, contents)
RECORD_MEMBERS(PremiumCoinsPackContentConfig, "Game.Services.Configuration.PremiumCoinsPackContentConfig", packId, contents)
RECORD_MEMBERS(AppChargeProductConfig, "Game.Services.Configuration.AppChargeProductConfig", productId, appChargeOfferId,
               mode, bonusType, bonusValue)
RECORD_MEMBERS(AppChargePaymentConfig, "Game.Services.Configuration.AppChargePaymentConfig", enabled, allowedCountries,
               products)
RECORD_MEMBERS(AlternativePaymentTuningConfig, "Game.Services.Configuration.AlternativePaymentTuningConfig",
               maxReconcilePasses, confirmationDelaysSeconds, confirmationJitter, unacknowledgedMarkerTtlMinutes,
               acknowledgedMarkerTtlMinutes, focusIntervalSeconds, acknowledgedFocusIntervalSeconds, initializationAttempts,
               initializationRetryDelaySeconds)

const CoinsPack* ShopBlocks::TryGetRewardedPack() const {
    // If several packs count as rewarded, the first one wins, so the order in the configuration
    // matters. The result points into `coinPacks` and becomes invalid when that vector changes or
    // is destroyed.
    const auto found = std::ranges::find_if(coinPacks, &CoinsPack::IsRewarded);
    return found == coinPacks.end() ? nullptr : &*found;
}

const SpecialPack* ShopConfig::GetReplacedPack(std::string_view key) const {
    // An empty text is found at position 0 of every id. Without this check, a special pack that
    // has no replacement would get the first replacement pack in the list.
    if (key.empty()) return nullptr;
    const auto& packs = shopBlocks.replacementPacks;
    // The key may be just a part of the id, and case counts: "noads" finds "shop.noads.big" but
    // not "shop.NoAds.big". The shorter the key, the more ids it can match, and the first one is
    // taken.
    const auto found =
        std::ranges::find_if(packs, [key](const SpecialPack& pack) { return pack.id.find(key) != std::string::npos; });
    return found == packs.end() ? nullptr : &*found;
}

// Shared by Mode and BonusType. `member` and `product` serve only to tell the reader of the log
// which setting of which product is wrong.
template <class Enum>
static Enum ParseOrWarn(const std::string& text, std::string_view member, const AppChargeProductConfig& product,
                        Velmora::Logging::ILogger& logger) {
    // This is the enumerator with the value 0: Bonus for the mode and Percent for the bonus type.
    // Reordering either enum changes what missing and unknown texts mean.
    constexpr Enum Fallback{};
    // A missing text is a normal way to ask for the default, so it is not logged. Only a text that
    // is present but matches no enumerator reaches the error below.
    if (text.empty()) return Fallback;
    if (const auto value = Texts::ParseIgnoringCase<Enum>(text)) return *value;
    logger.Error("[AppCharge] Product '{0}': unknown {1} '{2}', falling back to '{3}'", product.productId, member, text,
                 Fallback);
    return Fallback;
}

AppChargePriceMode AppChargeProductConfig::Mode(Velmora::Logging::ILogger& logger) const {
    return ParseOrWarn<AppChargePriceMode>(mode, "mode", *this, logger);
}

AppChargeBonusType AppChargeProductConfig::BonusType(Velmora::Logging::ILogger& logger) const {
    return ParseOrWarn<AppChargeBonusType>(bonusType, "bonusType", *this, logger);
}

}
