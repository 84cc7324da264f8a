#include "Game/Shop/Packs/SpecialPackViews.h"

#include "Game/Services/Content/Catalogues/Products.h"
#include "Game/Services/Foundation/Rewards/RewardEntries.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"

namespace Game::Shop {

using Services::Rewards::GetRewardAmount;
using Services::Rewards::HasReward;

static void Clear(Object& row) {
    while (!row.Children().empty()) row.Children().back()->Destroy();
}

void SpecialPackView::Initialize(const PackViewTools& tools, bool useNewUi) {
    m_tools.emplace(tools);
    m_useNewUi = useNewUi;
    On(m_buy->Pressed, [this] {
        if (!m_packId.empty()) BuyButtonPressed.Fire(m_packId);
    });
}

void SpecialPackView::UpdateContent(const SpecialPackPayload& pack) {
    const bool isReplaced = UsesReplacedPack(pack.specialPack, pack.replacedPack, pack.adsRemoved);
    const SpecialPack& shown = isReplaced ? *pack.replacedPack : pack.specialPack;
    const auto& rewards = isReplaced ? pack.replacedPackRewards : pack.specialPackRewards;
    Show(pack, shown, isReplaced ? shown.id : pack.packId, isReplaced ? pack.replacedPrice : pack.price);

    m_grantsNoAds = HasReward(rewards, RewardType::NoAds);
    const bool showsNoAds = m_grantsNoAds && !pack.adsRemoved;
    m_noAdsPicture->SetActive(showsNoAds);
    m_picture->SetActive(!showsNoAds);
    const bool namesCoins = m_useNewUi && m_packId != Services::Catalogues::SpecialPackIds::NoAdsPack;
    ShowCoins(namesCoins ? GetRewardAmount(rewards, RewardType::Coins) : 0);
    ShowRewards(rewards, !m_useNewUi ? RewardType::None : namesCoins ? RewardType::Coins : RewardType::NoAds);
}

void SpecialPackView::RefreshPackContent() {
    if (m_payload.adsRemoved || !HasReplacement()) return;
    SpecialPackPayload pack = m_payload;
    pack.adsRemoved = true;
    UpdateContent(pack);
    Owner().Get<Animator>()->Play("replace");
}

void SpecialPackView::Show(const SpecialPackPayload& pack, const SpecialPack& shown, const std::string& packId,
                           const PackPrice& price) {
    m_payload = pack;
    m_packId = packId;
    m_priority = shown.priority;
    m_title->SetTextByKey(shown.title);
    m_buy->SetPrice(price);
}

void SpecialPackView::ShowRewards(std::span<const GameRewardEntry> rewards, RewardType excluded) {
    Clear(*m_rewards);
    m_tools->contentBuilder.BuildExcluding(
        rewards, [this]() -> IShopItemView& { return Add<PackContentItemView>(*m_rewards, "Shop/PackContentItem"); },
        excluded);
}

void SpecialPackView::ShowMainReward(const std::string& icon, const std::string& amount) {
    m_main->SetActive(!icon.empty() && !amount.empty());
    m_mainIcon->SetSprite(icon);
    m_mainText->SetTextOrKey(amount);
}

void SpecialPackView::ShowCoins(int32_t amount) {
    ShowMainReward("coin", amount > 0 ? Services::Texts::ToGroupedString(amount) : "");
}

void SpecialPackView::ShowPicture(Object& place, const std::string& address, Engine::Templates::Parameters parameters) {
    if (address.empty()) return;
    Clear(place);
    if (auto* usual = place.Get<Image>()) usual->SetEnabled(false);
    auto& picture = Add<BaseView>(place, address, std::move(parameters)).Owner();
    const float height = picture.Get<Engine::Area>()->size.y;
    if (height > 0) picture.SetScale(place.Get<Engine::Area>()->size.y / height);
}

void OfferPackView::ShowOffer(const OfferPackPayload& pack) {
    Show(pack, pack.specialPack, pack.packId, pack.price);
    if (std::exchange(m_notifier, pack.notifier) == pack.notifier) return;
    m_time->SetActive(false);
    On(pack.notifier->TimerStart, [this](Engine::Ticks timeLeft) { SetTime(timeLeft); });
    On(pack.notifier->TimerTick, [this](Engine::Ticks timeLeft) { SetTime(timeLeft); });
    On(pack.notifier->PriceLoaded,
       [this](const std::string& localized, const std::string& iso) { m_buy->SetPrice({localized, iso}); });
}

void OfferPackView::SetTime(Engine::Ticks timeLeft) {
    m_time->SetActive(true);
    m_timeText->SetText(m_tools->timerFormatter.FormatTime(timeLeft));
}

void StarterOfferPackView::UpdateContent(const StarterOfferPackPayload& pack) {
    ShowOffer(pack);
    ShowRewards(pack.specialPackRewards, pack.mainRewardType);
    ShowMainReward(pack.mainRewardIcon, pack.mainRewardAmountText);
    ShowDiscount(pack.discountTag);
}

void PiggyBankPackView::UpdateContent(const PiggyBankPackPayload& pack) {
    ShowOffer(pack);
    if (pack.isCoinBank) m_title->SetTextByKey("PiggyBank/CoinBank");
    ShowPicture(*m_picture, pack.packIconPrefab, {{"royal", pack.isRoyal ? "true" : "false"}});
    auto rewards = pack.specialPackRewards;
    const bool isAlone = rewards.empty();
    rewards.push_back({RewardType::Coins, pack.earnedCoins});
    ShowCoins(isAlone ? pack.earnedCoins : 0);
    ShowRewards(rewards, isAlone ? RewardType::Coins : RewardType::None);
}

void BirthdayOfferPackView::UpdateContent(const BirthdayOfferPackPayload& pack) {
    enum TagType { None, Discount, Best };
    ShowOffer(pack);
    ShowPicture(*m_picture, pack.illustrationPrefab);
    ShowPicture(*m_background, pack.backgroundPrefab);
    ShowRewardRows(pack.specialPackRewards);
    m_tag->SetActive(pack.tagType != None);
    if (pack.tagType == Best) m_tagText->SetTextByKey("DecoyOffer/Popup/Tag");
    if (pack.tagType == Discount) ShowDiscount(pack.tagDiscount);
}

void BirthdayOfferPackView::ShowRewardRows(std::span<const GameRewardEntry> rewards) {
    Clear(*m_topRow);
    Clear(*m_bottomRow);
    const bool isBig = ShouldUseBigRewardItem(rewards);
    const auto nextItem = [&](Object& row) -> IShopItemView& {
        return Add<PackContentItemView>(row, isBig ? "Shop/PackContentItem" : "Shop/PackContentWideItem");
    };
    const auto coins =
        BirthdayOfferRewardGridBuilder(m_tools->contentBuilder)
            .Populate(rewards, nextItem, *m_topRow, *m_bottomRow, Services::Catalogues::SpecialPackIds::BirthdayOffer);
    ShowCoins(coins.coinsAmount);
}

void BirthdayOfferPackView::SetTime(Engine::Ticks timeLeft) {
    m_time->SetActive(true);
    ShowBirthdayOfferTime(*m_timeText, timeLeft, m_tools->timerFormatter);
}

}
