#pragma once

#include <optional>
#include <variant>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"
#include "Game/Services/Interface/Windows/Contracts/PriceLabel.h"

// The large packs at the top of the shop, of which many belong to offers.
namespace Game::Shop {

using Services::Configuration::SpecialPack;
using Services::Offers::GameplayOfferNotifier;
using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardType;
using PackPrice = Services::Windows::PriceLabel;

// What the shop shows of a pack.
struct SpecialPackPayload {
    SpecialPack specialPack;
    std::string packId;  // the product
    std::vector<GameRewardEntry> specialPackRewards;
    PackPrice price;
    // Takes its place for those who have removed the advertisements.
    std::optional<SpecialPack> replacedPack;
    std::vector<GameRewardEntry> replacedPackRewards;
    PackPrice replacedPrice;
    bool adsRemoved = false;
};

// The pack of an offer. The offer says which product it sells and what is in it; the shop adds the rest of the above.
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
    int32_t earnedCoins = 0;  // besides the rewards
    bool isRoyal = false;
    std::string packIconPrefab;  // a template that may be told to be "royal"
    bool isCoinBank = false;     // for players who would rather not have a pig
};

struct BirthdayOfferPackPayload : OfferPackPayload {
    int32_t tagType = 0;
    int32_t tagDiscount = 0;
    std::string illustrationPrefab;  // templates, or nothing
    std::string backgroundPrefab;
};

// A pack of any kind. The first one is no offer's.
using OfferPack = std::variant<SpecialPackPayload, StarterOfferPackPayload, PiggyBankPackPayload, BirthdayOfferPackPayload>;
inline SpecialPackPayload& Common(OfferPack& pack) {
    return std::visit([](SpecialPackPayload& payload) -> SpecialPackPayload& { return payload; }, pack);
}

// Whether the replacement is sold: when the advertisements have been removed, or when the pack itself is not for sale.
inline bool UsesReplacedPack(const SpecialPack& pack, const std::optional<SpecialPack>& replacedPack, bool adsRemoved) {
    return replacedPack && replacedPack->enable && (adsRemoved || !pack.enable);
}

// An offer that has a pack in the shop as long as it runs.
class IShopOffer {
public:
    virtual ~IShopOffer() = default;
    // The name of its pack in `shopConfig`.
    virtual std::string_view ShopPackId() const = 0;
    // The pack goes with the end of the offer.
    virtual GameplayOfferNotifier& Notifier() = 0;
    // Nothing if there is nothing to sell now.
    virtual Engine::Task<std::optional<OfferPack>> GetPackAsync(std::string placement) = 0;
    // The player sees the pack, for the first time since the shop was opened or once more.
    virtual void OnPackShown(bool isFirstTime) = 0;
    // Gives the placement of the purchase.
    virtual std::string OnBuyPressed(std::string placement) { return placement; }
};

}
