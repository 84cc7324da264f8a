#include "Game/LiveOps/PiggyBank/PiggyBankPopup.h"

#include <algorithm>
#include <cmath>

#include "Engine/Objects/World.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"

namespace Game::LiveOps::PiggyBank {

using Services::Texts::ToGroupedString;
using Velmora::Input::VibrationType;

void PiggyBankPopupView::AfterShow() {
    OfferPopupView::AfterShow();
    m_counting = CountCoinsAsync();
}

void PiggyBankPopupView::SetCoinsCount(int32_t value, int32_t min, int32_t max) {
    m_value = value;
    m_min = min;
    m_max = max;
    m_coinsMin->SetText(ToGroupedString(min));
    m_coinsMax->SetText(ToGroupedString(max));
}

Task<> PiggyBankPopupView::CountCoinsAsync() {
    constexpr double CountSeconds = 0.6;
    auto& frame = World().Frame();
    for (double elapsed = 0; elapsed < CountSeconds; elapsed += frame.Delta()) {
        // The counter slows down, so that the last numbers can be read.
        const double left = 1 - elapsed / CountSeconds;
        ShowCoins(static_cast<int32_t>(std::lround(m_value * (1 - left * left))));
        co_await Seconds(0);
    }
    ShowCoins(m_value);
}

void PiggyBankPopupView::ShowCoins(int32_t value) {
    const auto part = [](int32_t from, int32_t to, int32_t at) {
        return to > from ? static_cast<float>(std::clamp(at, from, to) - from) / static_cast<float>(to - from) : 0;
    };
    m_coins->SetText("<sprite=0> " + ToGroupedString(value));
    m_fill->anchor.max.x = (part(0, m_min, value) + part(m_min, m_max, value)) / 2;
    m_isBuyable->SetActive(m_min > 0 && value >= m_min);
}

void PiggyBankPopupView::SetContent(std::span<const GameRewardEntry> rewards,
                                    const Shop::SpecialPackViewContentBuilder& builder) {
    m_content->SetActive(!rewards.empty());
    AddRewards(*m_rewards, builder, rewards, RewardType::None, {}, "LiveOps/PiggyBank/Reward");
}

void PiggyBankPopupView::SetButtonsContent(bool isPurchaseEnabled, const Shop::PackPrice& price) {
    m_description->SetTextByKey(!isPurchaseEnabled ? "PiggyBank/Fill" : m_isFull ? "PiggyBank/OpenFull" : "PiggyBank/Open");
    m_buy->Owner().SetActive(isPurchaseEnabled);
    m_go->Owner().SetActive(!isPurchaseEnabled);
    m_buy->SetPrice(price);
}

void PiggyBankPopupView::SetPopupIcon(const std::string& icon, bool isRoyal, bool isFull) {
    m_isFull = isFull;
    if (icon.empty()) return;
    Add<BaseView>(*m_icon, icon, {{"royal", isRoyal ? "true" : "false"}, {"state", isFull ? "full" : "filling"}});
}

void PiggyBankPopupPresenter::Initialize() {
    Start(m_bank.Notifier(), Services::Analytics::ScreenAnalyticsKeys::PiggyBank);
    On(View().GoPressed, [this] { return OnClosePressed(); });
    On(View().BuyPressed, [this] { return m_purchases.PurchaseItem(Payload().placement); });
    On(View().InfoPressed, [this] { return OnInfoPressed(); });
    On(m_bank.Notifier().PriceLoaded, [this](const std::string&, const std::string&) { ShowButtons(); });

    const auto& rewards = Get<PiggyBankRewardProvider>();
    const auto bank = rewards.GetCurrentOfferContent();
    if (bank && rewards.GetOfferTypeConfig(Payload().offerType)) ShowBank(*bank);
    if (m_bank.IsPurchaseAvailable()) {
        Get<Services::Audio::AudioSourceManager>().PlayClip(Services::Audio::AudioClipType::FullPiggyBankClip);
    }
}

void PiggyBankPopupPresenter::ShowBank(const PiggyBankContentInfo& bank) {
    View().SetRoyalBonusVisible(bank.isRoyal);
    View().SetContent(bank.rewards, Get<Shop::SpecialPackViewContentBuilder>());
    View().SetCoinsCount(Payload().needShowProgress ? bank.earnedCoins : 0, bank.coinsMinTarget, bank.coinsMaxTarget);
    View().SetPopupIcon(Get<PiggyBankVisualStorageProvider>().PopupIcon(m_bank.GetArt()), bank.isRoyal,
                        bank.earnedCoins >= bank.coinsMaxTarget);
    if (m_bank.UseAlternativeIcon()) View().ShowCoinBankTitle();
    ShowButtons();
}

void PiggyBankPopupPresenter::ShowButtons() {
    View().SetButtonsContent(m_bank.IsPurchaseAvailable(), {m_purchases.GetLocalizedPrice(), m_purchases.GetIsoPrice()});
    if (!m_purchases.IsStoreInitialized()) View().SetBuyButtonLoaderState();
}

Task<> PiggyBankPopupPresenter::OnClosePressed() {
    // Analytics expects the placement "main" in the close event, even if the player opened the popup with the widget.
    if (Payload().placement == "widget") Payload().placement = "main";
    return OfferPopupPresenter::OnClosePressed();
}

Task<> PiggyBankPopupPresenter::OnInfoPressed() {
    Vibrate(VibrationType::RigidImpact);
    return Get<PiggyBankPopupController>().ShowInfoPopupAsync(Payload().placement, m_bank.GetArt());
}

}
