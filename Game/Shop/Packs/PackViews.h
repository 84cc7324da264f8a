#pragma once

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Shop/PackContent.h"
#include "Game/Shop/Packs/PackContentIconBounceAnimator.h"
#include "Game/Shop/PriceButton.h"

// What packs in the shop have alike.
namespace Game::Shop {

// What views write prices, times and contents with.
struct PackViewTools {
    const Services::Localization::ITimerFormatter& timerFormatter;
    const SpecialPackViewContentBuilder& contentBuilder;
};

// One of the things in a pack: its picture, and how much of it.
class PackContentItemView : public BaseView, public IShopItemView {
public:
    void SetIcon(const std::string& sprite) override { m_icon->SetSprite(sprite); }
    void SetIconScale(float scale) override { m_icon->Owner().SetScale(scale); }
    void SetText(const std::string& text) override { m_text->Write(text); }
    void PlayBounce(float startDelay) override { m_bounce->SetAnimationStartDelay(startDelay).Play(); }

protected:
    Control<Label> m_text{this, "Text"};

private:
    Control<Image> m_icon{this, "Icon"};
    Control<PackContentIconBounceAnimator> m_bounce{this, "Bounce"};
};

// For a template that has a narrow place for the amount: a short one stands at its right, a longer one in its middle.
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
    bool isRewarded = false;  // costs an advertisement
    bool isTimer = false;     // and is not there yet
};

// Coins, for money or for an advertisement.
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
