#include "Game/Shop/Packs/PackViews.h"

#include "Engine/Json/Utf8.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"

namespace Game::Shop {

RECORD_MEMBERS_OF(FormattedPackContentItemView, BaseView, "FormattedPackContentItem", maxCharactersToRightAssign)

void FormattedPackContentItemView::SetText(const std::string& text) {
    PackContentItemView::SetText(text);
    const bool isLong = Engine::Utf8::Utf16Length(m_text->text) > static_cast<size_t>(maxCharactersToRightAssign);
    m_text->horizontal = isLong ? Engine::Drawing::HorizontalAlign::Center : Engine::Drawing::HorizontalAlign::Right;
    m_text->Restyle();
}

void CoinsPackView::Initialize() {
    On(m_buy->Pressed, [this] { BuyButtonPressed.Fire(m_id); });
    On(m_reward->clicked, [this] { BuyButtonPressed.Fire(m_id); });
}

void CoinsPackView::UpdateContent(const CoinPackPayload& pack) {
    const auto& [id, amount, tag, iconId, rechargeSeconds, claimsPerCycle] = pack.coinsPack;
    m_id = id;
    m_amount->SetText(Services::Texts::ToGroupedString(amount));
    m_popularTag->SetActive(tag.find("Popular") != std::string::npos);
    m_bestTag->SetActive(tag.find("Best") != std::string::npos);
    if (!pack.icon.empty()) m_icon->SetSprite(pack.icon);

    m_buy->Owner().SetActive(!pack.isRewarded);
    m_rewardedRoot->SetActive(pack.isRewarded);
    if (pack.isRewarded) return pack.isTimer ? ShowTimer("") : ShowRewardButton();
    m_buy->SetPrice(pack.price);
}

void CoinsPackView::ShowTimer(const std::string& text) {
    m_reward->Owner().SetActive(false);
    m_timerRoot->SetActive(true);
    m_timer->SetText(text);
}

void CoinsPackView::ShowRewardButton() {
    m_reward->Owner().SetActive(true);
    m_timerRoot->SetActive(false);
}

}
