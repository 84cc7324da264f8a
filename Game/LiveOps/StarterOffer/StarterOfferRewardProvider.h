#pragma once

#include "Game/LiveOps/Offers/OfferTypes.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Interface/Offers/OffersOnRevive.h"

namespace Game::LiveOps::StarterOffer {

using Configuration::OfferTypeConfig;
using Services::Offers::StarterOfferMainReward;
using Services::Rewards::RewardType;

inline constexpr const char* StarterOfferOpsId = "starter_offer";
inline constexpr const char* StarterOfferItemSource = "starter_offer";
inline constexpr const char* LogTag = "[starter_offer]";
inline constexpr const char* ShopSlotId = "starterpack";

// Knows the chain of packs for new players, and what is in them.
class StarterOfferRewardProvider : public OfferTypes<OfferTypeConfig> {
public:
    explicit StarterOfferRewardProvider(Engine::Container& services) : OfferTypes(services) {}

    // After the last one comes the first again, if the configuration wants it.
    int32_t GetNextAvailableOfferTypeIndex(int32_t current) const override;

    // The first one that has something for the player.
    struct Showable {
        int32_t offerType = -1;
        std::string contentId;
    };
    std::optional<Showable> TryGetFirstShowableOffer() const;

    // Of the pack that was shown last.
    const OfferTypeConfig* GetCurrentOfferTypeConfig() const { return GetOfferTypeConfig(Saved().offerType); }
    std::vector<GameRewardEntry> GetCurrentOfferRewards() const {
        return GetPackContent({}, Saved().contentId.value_or(""));
    }
    std::string GetCurrentProductId() const;
    std::string GetCurrentMainRewardId() const;
    int32_t GetCurrentDiscountTag() const;

    // Whether one of them is this product, which may have the name of the store.
    bool IsStarterPack(std::string_view productId) const { return Config().IsStarterPackProduct(productId); }

    bool IsValidFor(std::string_view packId) const override { return IsStarterPack(packId); }
    // What the player gets for this product, also when another one is on offer meanwhile.
    std::vector<GameRewardEntry> GetPackContent(std::string_view packId,
                                                Services::Purchases::ContentId contentId = {}) const override;

private:
    const Configuration::StarterOfferConfig& Config() const { return Get<Configuration::StarterOfferConfig>(); }
    const Saves::StarterOfferData& Saved() const { return Data<Saves::StarterOfferData>(); }
    const std::vector<OfferTypeConfig>& Types() const override { return Config().offerTypes; }
    bool IsValid(const OfferTypeConfig& type) const override;
};

// Picks the reward of a pack that is shown largest: the one that the configuration names, or else coins.
class StarterOfferMainRewardResolver : FeaturePart {
public:
    explicit StarterOfferMainRewardResolver(Engine::Container& services) : FeaturePart(services) {}
    StarterOfferMainReward Resolve(std::span<const GameRewardEntry> rewards) const;

private:
    std::optional<RewardType> ParseMainReward(std::string_view id) const;
    StarterOfferMainReward Build(std::span<const GameRewardEntry> rewards, RewardType type) const;

    const StarterOfferRewardProvider& m_provider = Get<StarterOfferRewardProvider>();
};

}
