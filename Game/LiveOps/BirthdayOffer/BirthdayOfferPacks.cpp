#include "Game/LiveOps/BirthdayOffer/BirthdayOfferPacks.h"

namespace Game::LiveOps::BirthdayOffer {

static constexpr const char* ShopPlacement = "shop";

std::optional<OfferPopupContentModel> BirthdayOfferPacks::GetContent(std::string placement) const {
    const auto show = Get<IBirthdayOfferService>().IsEnabled() ? m_lifecycle.GetOfferForSale() : std::nullopt;
    if (!show) return std::nullopt;
    auto content = m_contents.Build(m_rewards.GetEditionEntry(show->editionId), std::move(placement));
    return content.productId.empty() ? std::nullopt : std::optional(std::move(content));
}

Task<std::optional<Shop::OfferPack>> BirthdayOfferPacks::GetPackAsync(std::string placement) {
    const auto content = GetContent(std::move(placement));
    if (!content) co_return std::nullopt;
    const auto skin = m_contents.BuildSkin(m_rewards.GetEditionEntry(content->editionId));
    Shop::BirthdayOfferPackPayload pack;
    pack.packId = content->productId;
    pack.notifier = &Notifier();
    pack.specialPackRewards = content->rewards;
    pack.tagType = content->tagType;
    pack.tagDiscount = content->tagDiscount;
    auto illustration = m_prefabs.LoadPrefabAsync(skin.shopIllustrationAssetKey);
    auto background = m_prefabs.LoadPrefabAsync(skin.shopOfferBackgroundAssetKey);
    pack.illustrationPrefab = co_await std::move(illustration);
    pack.backgroundPrefab = co_await std::move(background);
    co_return std::move(pack);
}

void BirthdayOfferPacks::OnPackShown(bool isFirstTime) {
    Get<IBirthdayOfferService>().StartTimer();
    const auto content = GetContent(ShopPlacement);
    if (isFirstTime && content) m_analytics.TrackShown(*content);
}

std::string BirthdayOfferPacks::OnBuyPressed(std::string placement) {
    const auto content = GetContent(ShopPlacement);
    if (!content) return placement;
    m_analytics.TrackAction(content->editionId, content->productId, ShopPlacement, content->editionId);
    return ShopPlacement;
}

bool BirthdayOfferPacks::IsOfferActive() const {
    return Get<IBirthdayOfferService>().IsOfferActive() && m_lifecycle.GetOfferForSale();
}

Task<std::optional<Services::Offers::BirthdayOfferOnRevive>> BirthdayOfferPacks::GetActiveOfferAsync(std::string placement) {
    const auto content = GetContent(std::move(placement));
    if (!content) co_return std::nullopt;
    const auto skin = m_contents.BuildSkin(m_rewards.GetEditionEntry(content->editionId));
    auto illustration = m_prefabs.LoadPrefabAsync(skin.footerIllustrationAssetKey);
    auto background = m_prefabs.LoadPrefabAsync(skin.footerOfferBackgroundAssetKey);
    Services::Offers::BirthdayOfferOnRevive offer{.rewards = content->rewards,
                                                  .tagType = content->tagType,
                                                  .tagDiscount = content->tagDiscount,
                                                  .localizedPrice = m_purchases.GetLocalizedPrice(content->productId),
                                                  .isoPrice = m_purchases.GetIsoPrice(content->productId)};
    offer.illustrationTemplate = co_await std::move(illustration);
    offer.backgroundTemplate = co_await std::move(background);
    m_analytics.TrackShown(*content);
    const auto now = m_lifecycle.Now();
    if (const auto show = m_lifecycle.HasActiveOffer(); show && now) offer.timeLeft = show->End() - *now;
    co_return offer;
}

}
