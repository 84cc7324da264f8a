#include "Game/Losing/Offers/OfferBoxes.h"

#include "Game/Services/Foundation/Rewards/RewardEntries.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"

namespace Game::Losing {

using Services::Revive::ReviveOfferType;
using Services::Rewards::RewardType;
using Services::Windows::PriceLabel;

void BaseTypedReviveFooterBoxView::Hide() {
    Unbind();
    Owner().SetActive(false);
}

void BaseTypedReviveFooterBoxView::BaseInitialization(const ReviveFooterBoxData& data) {
    On(m_buy->Pressed,
       [notifier = data.notifier, placement = data.placement] { notifier->PurchaseRequested.Fire(placement); });
    On(data.notifier->PurchaseCompleted, [this] { Hide(); });
    m_time->SetText("");
}

void BaseTypedReviveFooterBoxView::PurchaseOffersInitialization(const ReviveFooterBoxData& data,
                                                                const OfferBoxTools& tools) {
    BaseInitialization(data);
    m_tools.emplace(tools);
    GameplayOfferNotifier& notifier = *data.notifier;
    On(notifier.TimerStart, [this](Engine::Ticks timeLeft) { SetTime(timeLeft); });
    On(notifier.TimerTick, [this](Engine::Ticks timeLeft) { SetTime(timeLeft); });
    On(notifier.TimerEnd, [this] { TimerEndHandler(); });
    On(notifier.StoreStatusChanged, [this](bool isReady) {
        if (!isReady) m_buy->SetLoading();
    });
    On(notifier.PriceLoaded,
       [this](const std::string& localized, const std::string& iso) { m_buy->SetPrice({localized, iso}); });
    m_buy->SetPrice(data.inAppInitialized ? PriceLabel{data.localizedPrice, data.isoPrice} : PriceLabel());
}

void BaseTypedReviveFooterBoxView::BuildPackContent(const ReviveFooterBoxData& data, Object& row, std::string_view featureId,
                                                    RewardType excluded) {
    m_tools->contentBuilder.BuildExcluding(
        data.rewards, [&]() -> Shop::IShopItemView& { return Add<Shop::PackContentItemView>(row, "Losing/OfferBoxItem"); },
        excluded, featureId);
}

void MovesOfferFooterBoxView::Initialize(const ReviveMovesOfferFooterPayload& data, const OfferBoxTools& tools) {
    const bool areCoins = GetRewardType(data.offerType) == Services::Revive::ReviveOfferRewardType::Coins;
    m_picture->SetSprite(areCoins ? "coins" : "moves");
    m_amount->SetText("+" + std::to_string(data.rewardAmount));
    m_title->SetTextByKey(areCoins ? "ReviveOffer/Coins/Title" : "ReviveOffer/Moves/Title");
    m_description->SetTextByKey(areCoins ? "ReviveOffer/Coins/Description" : "ReviveOffer/Moves/Description");

    if (IsInApp(data.offerType)) return PurchaseOffersInitialization(data, tools);
    BaseInitialization(data);
    const std::string price =
        IsRewardedVideo(data.offerType) ? "ReviveOffer/Video" : "<sprite=0> " + std::to_string(data.coinsCost);
    m_buy->SetPrice({price, price});
}

void BirthdayOfferFooterBoxView::Initialize(const BirthdayOfferFooterPayload& data, const OfferBoxTools& tools) {
    PurchaseOffersInitialization(data, tools);
    if (data.timeLeft) SetTime(*data.timeLeft);
    ShowTag(data);
    for (const auto& [place, address] :
         {std::pair(&*m_background, &data.backgroundTemplate), std::pair(&*m_illustration, &data.illustrationTemplate)}) {
        place->SetActive(!address->empty());
        if (!address->empty()) Add<BaseView>(*place, *address);
    }

    const float scale = Shop::ShouldUseBigRewardItem(data.rewards) ? 1.3f : 1;
    const auto nextItem = [&](Object& row) -> Shop::IShopItemView& {
        auto& item = Add<Shop::PackContentItemView>(row, "Losing/OfferBoxItem");
        item.Owner().SetScale(scale);
        return item;
    };
    const auto [hasCoins, coinsAmount] = Shop::BirthdayOfferRewardGridBuilder(m_tools->contentBuilder)
                                             .Populate(data.rewards, nextItem, *m_topRow, *m_bottomRow, "bd_offer");
    m_coins->SetActive(hasCoins);
    m_coinsText->SetText(Services::Texts::ToGroupedString(coinsAmount));
}

void BirthdayOfferFooterBoxView::ShowTag(const BirthdayOfferFooterPayload& data) {
    enum Type { None, Discount, Best };
    m_tag->SetActive(data.tagType != None);
    if (data.tagType == Best) m_tagText->SetTextByKey("DecoyOffer/Popup/Tag");
    if (data.tagType == Discount) m_tagText->SetTextByKey("StarterOffer/Percent", {std::to_string(data.tagDiscount)});
}

void PiggyBankFooterBoxView::Initialize(const PiggyBankFooterPayload& data, const OfferBoxTools& tools) {
    PurchaseOffersInitialization(data, tools);
    m_coins->Owner().SetActive(data.rewards.empty());
    m_rewards->SetActive(!data.rewards.empty());
    m_coins->SetText("<sprite=0> " + Services::Texts::ToGroupedString(data.earnedCoins));
    if (!data.rewards.empty()) {
        ReviveFooterBoxData all = data;
        all.rewards.insert(all.rewards.begin(), {RewardType::Coins, data.earnedCoins});
        BuildPackContent(all, *m_rewards, "", RewardType::None);
    }
    if (data.isCoinBank) m_title->SetTextByKey("PiggyBank/CoinBank");
    Add<BaseView>(*m_icon, data.iconTemplate, {{"royal", data.isRoyal ? "true" : "false"}});
}

void StarterOfferFooterBoxView::Initialize(const StarterOfferFooterPayload& data, const OfferBoxTools& tools) {
    PurchaseOffersInitialization(data, tools);
    m_mainReward->SetActive(!data.mainRewardIcon.empty() && !data.mainRewardAmountText.empty());
    m_mainRewardIcon->SetSprite(data.mainRewardIcon);
    m_mainRewardText->SetTextOrKey(data.mainRewardAmountText);
    m_discount->SetTextByKey("StarterOffer/Percent", {std::to_string(data.discountTag)});
    BuildPackContent(data, *m_rewards, "starter_offer", data.mainRewardType);
}

}
