#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferRewardProvider.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::LiveOps::BirthdayOffer {

using Velmora::Memory::MemoryContext;

struct OfferPopupContentModel {
    std::string editionId;
    std::string productId;  // empty if the edition has no product for the player
    std::vector<GameRewardEntry> rewards;
    std::string placement;
    int32_t tagType = 0;      // 0: no tag, 1: the discount, 2: "Best"
    int32_t tagDiscount = 0;  // percent
    std::optional<UtcTime> timerEndUtc;
};

class BirthdayOfferPopupContentBuilder : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    OfferPopupContentModel Build(const BirthdayOfferEditionEntryConfig* edition, std::string placement) const;
    Configuration::BirthdayOfferAssetsConfig BuildSkin(const BirthdayOfferEditionEntryConfig* edition) const;

private:
    const BirthdayOfferRewardProvider& m_rewards = Get<BirthdayOfferRewardProvider>();
};

// The bundle with the templates and pictures of an edition. The game downloads it. For example, the address
// "birthdayofferskin-cake-header" is the template "Header.xml" in the bundle of the variant "cake".
struct BirthdayOfferSkin {
    RECORD(BirthdayOfferSkin);
};

class BirthdayOfferPrefabProvider : Engine::ServiceUser {
public:
    explicit BirthdayOfferPrefabProvider(Engine::Container& services);

    // Loads the template with the address `assetKey` and returns this address. Returns an empty text if `assetKey` is
    // empty, loading fails or the download takes too long. The template stays loaded as long as `memory` lasts.
    Task<std::string> LoadPrefabAsync(std::string assetKey, MemoryContext memory) const;
    // The template stays loaded until the game ends.
    Task<std::string> LoadPrefabAsync(std::string assetKey) const { return LoadPrefabAsync(std::move(assetKey), m_memory); }

private:
    Velmora::Assets::AssetsLoaderService& m_assets = Get();
    const Velmora::Memory::MemoryContextSource m_memory;
};

class BirthdayOfferAnalytics : protected FeaturePart {
public:
    explicit BirthdayOfferAnalytics(Engine::Container& services) : FeaturePart(services) {}

    void TrackShown(const OfferPopupContentModel& content);
    // `action` is "close", or the id of the edition if the player has pressed the buy button.
    void TrackAction(const std::string& editionId, const std::string& productId, const std::string& placement,
                     const std::string& action);

private:
    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
};

// Returns the full id of the product as a JSON list, or an empty text for an empty id.
std::string ToAnalyticsContentId(std::string_view productId);

}
