#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Catalogues {

enum class IAPItemType : int32_t { Consumable, NonConsumable, Subscription };
ENUM_NAMES(IAPItemType, Consumable, NonConsumable, Subscription)

struct IAPItem {
    std::string productId;  // id in the store
    IAPItemType iapItemType = IAPItemType::Consumable;
    bool canBeRestored = false;
    RECORD(IAPItem);

    // The part of the id after the last dot, for example "noadspack", or the whole id if there is no such part. The
    // configuration uses this name.
    std::string ShortProductId() const;
    bool IsConsumable() const { return iapItemType == IAPItemType::Consumable; }
};

struct IAPProductsStorage {
    std::vector<IAPItem> items;
    RECORD(IAPProductsStorage);
};

struct CoinsPackResourceData {
    std::string iconId;
    std::string sprite;
    std::string spriteNewUi;
    RECORD(CoinsPackResourceData);
};

struct IAPProductsResourcesStorage {
    std::vector<CoinsPackResourceData> resources;
    RECORD(IAPProductsResourcesStorage);
};

namespace IAPProductsConstants {
inline constexpr const char* NoAdsKey = "com.velmoragames.quillbrook.noads";
inline constexpr const char* NoAdsPackKey = "com.velmoragames.quillbrook.noadspack";
inline constexpr const char* ReviveOffer1PackKey = "com.velmoragames.quillbrook.reviveoffer1";
inline constexpr const char* ReviveOffer2PackKey = "com.velmoragames.quillbrook.reviveoffer2";
inline constexpr const char* DiggingTokenPackKey = "com.velmoragames.quillbrook.digging01";
}

namespace SpecialPackIds {
inline constexpr const char* NoAdsPack = "noadspack";
inline constexpr const char* PremiumCoinPack = "premiumcoinpack";
inline constexpr const char* StarterPack = "starterpack";
inline constexpr const char* StarterPack2 = "starterpack2";
inline constexpr const char* PiggyBank = "piggybank";
inline constexpr const char* BirthdayOffer = "bd_offer";
}

}
