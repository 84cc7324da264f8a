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

// The packs for new players, in their order, and their contents.
class StarterOfferRewardProvider : public OfferTypes<OfferTypeConfig> {
public:
    explicit StarterOfferRewardProvider(Engine::Container& services) : OfferTypes(services) {}

    // With `loopOffers` the first pack follows the last one.
    int32_t GetNextAvailableOfferTypeIndex(int32_t current) const override;

    // A pack with a content that fits the player.
    struct Showable {
        int32_t offerType = -1;
        std::string contentId;
    };
    std::optional<Showable> TryGetFirstShowableOffer() const;

    // The current pack is the one that is on sale, or else the one that was on sale last.
    const OfferTypeConfig* GetCurrentOfferTypeConfig() const { return GetOfferTypeConfig(Saved().offerType); }
    std::vector<GameRewardEntry> GetCurrentOfferRewards() const {
        return GetPackContent({}, Saved().contentId.value_or(""));
    }
    std::string GetCurrentProductId() const;
    std::string GetCurrentMainRewardId() const;
    int32_t GetCurrentDiscountTag() const;

    // Accepts ids with and without the prefix for the store.
    bool IsStarterPack(std::string_view productId) const { return Config().IsStarterPackProduct(productId); }

    bool IsValidFor(std::string_view packId) const override { return IsStarterPack(packId); }
    // If there is a content id, `packId` is ignored. If several packs have the product id `packId`, the current pack is
    // preferred.
    std::vector<GameRewardEntry> GetPackContent(std::string_view packId,
                                                Services::Purchases::ContentId contentId = {}) const override;

private:
    const Configuration::StarterOfferConfig& Config() const { return Get<Configuration::StarterOfferConfig>(); }
    const Saves::StarterOfferData& Saved() const { return Data<Saves::StarterOfferData>(); }
    const std::vector<OfferTypeConfig>& Types() const override { return Config().offerTypes; }
    bool IsValid(const OfferTypeConfig& type) const override;
};

// Picks the reward that is shown largest: the one named in the configuration, or else coins, or else the first one.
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
