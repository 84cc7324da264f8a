#include "Game/LiveOps/BirthdayOffer/BirthdayOfferContents.h"

#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/OfferShows.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::LiveOps::BirthdayOffer {

using namespace Velmora::Assets;
using Velmora::FeatureAssets::AssetAddress;

RECORD_MEMBERS(BirthdayOfferSkin, "Game.LiveOps.BirthdayOffer.BirthdayOfferSkin")

OfferPopupContentModel BirthdayOfferPopupContentBuilder::Build(const BirthdayOfferEditionEntryConfig* edition,
                                                               std::string placement) const {
    OfferPopupContentModel model{.editionId = edition ? edition->id : "", .placement = std::move(placement)};
    const auto* type = m_rewards.GetOfferType(edition);
    if (const auto* content = m_rewards.SelectBestContent(type)) {
        model.productId = type->productId;
        model.rewards = m_rewards.GetRewards(*content);
        model.tagType = content->tag.type;
        model.tagDiscount = content->tag.discount;
    }
    return model;
}

Configuration::BirthdayOfferAssetsConfig BirthdayOfferPopupContentBuilder::BuildSkin(
    const BirthdayOfferEditionEntryConfig* edition) const {
    const auto* content = m_rewards.SelectBestContent(m_rewards.GetOfferType(edition));
    return content ? content->assets : Configuration::BirthdayOfferAssetsConfig();
}

BirthdayOfferPrefabProvider::BirthdayOfferPrefabProvider(Engine::Container& services)
    : ServiceUser(services), m_memory(Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource()) {
}

// The variant whose bundle contains the asset. Empty for an asset that is shipped with the game.
static std::optional<std::string> FindVariant(std::string_view assetKey) {
    const std::string skin = AssetAddress(Velmora::FeatureAssets::FeatureTypeOf<BirthdayOfferSkin>.name).ToString() + "-";
    if (!assetKey.starts_with(skin)) return std::nullopt;
    assetKey.remove_prefix(skin.size());
    return std::string(assetKey.substr(0, assetKey.find('-')));
}

Task<std::string> BirthdayOfferPrefabProvider::LoadPrefabAsync(std::string assetKey, MemoryContext memory) const {
    if (assetKey.empty()) co_return {};
    bool isDownloaded = true;
    if (const auto variant = FindVariant(assetKey)) {
        // After this number of seconds, the offer is shown without the picture. The download continues, so that the
        // picture is there the next time.
        constexpr double Patience = 3;
        const Engine::CancellationSource patience;
        const Task<> waiting = Get<Engine::Frame>().CancelAfter(Patience, patience);
        const FeatureVariantReference<BirthdayOfferSkin> skin(*variant);
        try {
            const auto loaded = co_await m_assets.LoadAssetAsync<BirthdayOfferSkin>(skin, memory, patience.Token());
            isDownloaded = loaded.IsSuccess();
        } catch (const Engine::Cancelled&) {
            co_return {};
        }
    }
    if (isDownloaded) {
        const auto loaded = co_await m_assets.LoadAssetAsync<ObjectTemplate>(AddressableAssetReference(assetKey), memory);
        if (loaded.IsSuccess()) co_return assetKey;
    }
    Get<Velmora::Logging::IGlobalLogger>().Warning("{0} LoadPrefabAsync - failed to load asset '{1}'", LogTag, assetKey);
    co_return {};
}

std::string ToAnalyticsContentId(std::string_view productId) {
    return productId.empty() ? std::string() : "[\"" + Services::Purchases::GetFullProductId(productId) + "\"]";
}

void BirthdayOfferAnalytics::TrackShown(const OfferPopupContentModel& content) {
    const std::string contentId = ToAnalyticsContentId(content.productId);
    const int32_t shows = Saves::RegisterShow(Data<Saves::OfferShowIterationData>(), contentId, content.editionId);
    Save();
    m_analytics.SendPopupShowEvent(
        {.placement = content.placement, .screenName = content.editionId, .contentId = contentId, .offerIteration = shows});
}

void BirthdayOfferAnalytics::TrackAction(const std::string& editionId, const std::string& productId,
                                         const std::string& placement, const std::string& action) {
    const std::string contentId = ToAnalyticsContentId(productId);
    m_analytics.SendPopupActionEvent(
        {.placement = placement,
         .screenName = editionId,
         .action = action,
         .contentId = contentId,
         .offerIteration = Saves::GetShowTimes(Data<Saves::OfferShowIterationData>(), contentId, editionId)});
}

}
