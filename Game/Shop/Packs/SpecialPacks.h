#pragma once

#include <optional>
#include <variant>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"
#include "Game/Services/Interface/Windows/Contracts/PriceLabel.h"

// The large packs at the top of the shop.
namespace Game::Shop {

using Services::Configuration::SpecialPack;
using Services::Offers::GameplayOfferNotifier;
using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardType;
using PackPrice = Services::Windows::PriceLabel;

struct SpecialPackPayload {
    SpecialPack specialPack;
    std::string packId;  // the product id
    std::vector<GameRewardEntry> specialPackRewards;
    PackPrice price;
    // The pack that is sold instead of `specialPack` if UsesReplacedPack returns true.
    std::optional<SpecialPack> replacedPack;
    std::vector<GameRewardEntry> replacedPackRewards;
    PackPrice replacedPrice;
    bool adsRemoved = false;
};

// The offer sets `packId`, `specialPackRewards`, and the members that this struct and the derived structs add. The shop
// sets the rest.
struct OfferPackPayload : SpecialPackPayload {
    GameplayOfferNotifier* notifier = nullptr;
};

struct StarterOfferPackPayload : OfferPackPayload {
    int32_t discountTag = 0;  // percent
    RewardType mainRewardType{};
    std::string mainRewardIcon;
    std::string mainRewardAmountText;
};

struct PiggyBankPackPayload : OfferPackPayload {
    int32_t earnedCoins = 0;  // the coins in the piggy bank, which the player gets in addition to the rewards
    bool isRoyal = false;
    std::string packIconPrefab;  // a template, whose parameter "royal" is set to `isRoyal`
    bool isCoinBank = false;     // calls the pack a coin bank instead of a piggy bank
};

struct BirthdayOfferPackPayload : OfferPackPayload {
    int32_t tagType = 0;             // 0: no tag, 1: the discount, 2: "Best"
    int32_t tagDiscount = 0;         // percent
    std::string illustrationPrefab;  // name of a template, or empty
    std::string backgroundPrefab;    // name of a template, or empty
};

// The first type is for packs without an offer.
using OfferPack = std::variant<SpecialPackPayload, StarterOfferPackPayload, PiggyBankPackPayload, BirthdayOfferPackPayload>;
inline SpecialPackPayload& Common(OfferPack& pack) {
    return std::visit([](SpecialPackPayload& payload) -> SpecialPackPayload& { return payload; }, pack);
}

inline bool UsesReplacedPack(const SpecialPack& pack, const std::optional<SpecialPack>& replacedPack, bool adsRemoved) {
    return replacedPack && replacedPack->enable && (adsRemoved || !pack.enable);
}

class IShopOffer {
public:
    virtual ~IShopOffer() = default;
    // The id of the pack in `shopConfig`.
    virtual std::string_view ShopPackId() const = 0;
    // The shop removes the pack when the notifier reports that the offer has ended or has been bought.
    virtual GameplayOfferNotifier& Notifier() = 0;
    // Empty if there is nothing to sell now.
    virtual Engine::Task<std::optional<OfferPack>> GetPackAsync(std::string placement) = 0;
    // `isFirstTime` is true for the first time since the shop was opened.
    virtual void OnPackShown(bool isFirstTime) = 0;
    // Returns the placement that analytics record for the purchase, usually `placement` itself.
    virtual std::string OnBuyPressed(std::string placement) { return placement; }
};

}
