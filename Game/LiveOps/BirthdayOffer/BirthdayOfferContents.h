#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferRewardProvider.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

// What is shown of an edition: what it sells now, its pictures, and that it was seen.
namespace Game::LiveOps::BirthdayOffer {

using Velmora::Memory::MemoryContext;

// What a popup or a pack shows of an offer.
struct OfferPopupContentModel {
    std::string editionId;
    std::string productId;  // empty if there is nothing to sell now
    std::vector<GameRewardEntry> rewards;
    std::string placement;
    int32_t tagType = 0;      // 1: a discount, 2: the best
    int32_t tagDiscount = 0;  // percent
    std::optional<UtcTime> timerEndUtc;
};

class BirthdayOfferPopupContentBuilder : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    OfferPopupContentModel Build(const BirthdayOfferEditionEntryConfig* edition, std::string placement) const;
    // The addresses of its pictures.
    Configuration::BirthdayOfferAssetsConfig BuildSkin(const BirthdayOfferEditionEntryConfig* edition) const;

private:
    const BirthdayOfferRewardProvider& m_rewards = Get<BirthdayOfferRewardProvider>();
};

// The templates and pictures of an edition, which are downloaded. "birthdayofferskin-cake-header" is the template "Header.xml" in
// the bundle of the variant "cake".
struct BirthdayOfferSkin {
    RECORD(BirthdayOfferSkin);
};

// Loads them. Without an address, or if it cannot be had soon, there is no picture.
class BirthdayOfferPrefabProvider : Engine::ServiceUser {
public:
    explicit BirthdayOfferPrefabProvider(Engine::Container& services);

    // Gives the address, at which the template is as long as `memory` lasts.
    Task<std::string> LoadPrefabAsync(std::string assetKey, MemoryContext memory) const;
    // The same until the game ends.
    Task<std::string> LoadPrefabAsync(std::string assetKey) const { return LoadPrefabAsync(std::move(assetKey), m_memory); }

private:
    Velmora::Assets::AssetsLoaderService& m_assets = Get();
    const Velmora::Memory::MemoryContextSource m_memory;
};

// Tells analytics who sees the offer and what they press. A product is counted by edition.
class BirthdayOfferAnalytics : protected FeaturePart {
public:
    explicit BirthdayOfferAnalytics(Engine::Container& services) : FeaturePart(services) {}

    void TellShown(const OfferPopupContentModel& content);
    // `action` is the edition for whoever wants to buy.
    void TellAction(const std::string& editionId, const std::string& productId, const std::string& placement,
                    const std::string& action);

private:
    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
};

// The product as a list in JSON; nothing for none.
std::string ToAnalyticsContentId(std::string_view productId);

}
