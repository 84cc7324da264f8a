#pragma once

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Shop/PackContent.h"
#include "Game/Shop/Packs/PackContentIconBounceAnimator.h"
#include "Game/Shop/PriceButton.h"

namespace Game::Shop {

struct PackViewTools {
    const Services::Localization::ITimerFormatter& timerFormatter;
    const SpecialPackViewContentBuilder& contentBuilder;
};

class PackContentItemView : public BaseView, public IShopItemView {
public:
    void SetIcon(const std::string& sprite) override { m_icon->SetSprite(sprite); }
    void SetIconScale(float scale) override { m_icon->Owner().SetScale(scale); }
    void SetText(const std::string& text) override { m_text->SetTextOrKey(text); }
    void PlayBounce(float startDelay) override { m_bounce->SetAnimationStartDelay(startDelay).Play(); }

protected:
    Control<Label> m_text{this, "Text"};

private:
    Control<Image> m_icon{this, "Icon"};
    Control<PackContentIconBounceAnimator> m_bounce{this, "Bounce"};
};

// For templates with little room for the amount. Short amounts are aligned to the right, longer ones are centred.
class FormattedPackContentItemView : public PackContentItemView {
public:
    int32_t maxCharactersToRightAssign = 0;
    RECORD(FormattedPackContentItemView);
    void SetText(const std::string& text) override;
};

struct CoinPackPayload {
    Services::Configuration::CoinsPack coinsPack;
    std::string icon;  // the name of a sprite
    PackPrice price;
    bool isRewarded = false;  // the player pays by watching an ad
    bool isTimer = false;     // not available yet, so a timer is shown
};

class CoinsPackView : public BaseView {
public:
    Signal<const std::string&> BuyButtonPressed;

    void Initialize();
    void UpdateContent(const CoinPackPayload& pack);
    void ShowTimer(const std::string& text);
    void ShowRewardButton();

private:
    std::string m_id;
    Control<Image> m_icon{this, "Icon"};
    Control<Label> m_amount{this, "Amount"};
    Control<Object> m_popularTag{this, "Popular"};
    Control<Object> m_bestTag{this, "Best"};
    Control<PriceButton> m_buy{this, "Buy"};
    Control<Object> m_rewardedRoot{this, "Rewarded"};
    Control<Button> m_reward{this, "Rewarded/Free"};
    Control<Object> m_timerRoot{this, "Rewarded/Recharges"};
    Control<Label> m_timer{this, "Rewarded/Recharges/Time"};
};

}
