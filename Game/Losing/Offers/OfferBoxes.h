#pragma once

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Revive/IRevivePopupFooterBoxService.h"
#include "Game/Shop/BirthdayOfferViews.h"
#include "Game/Shop/Packs/PackViews.h"
#include "Game/Shop/PriceButton.h"

// Boxes with offers at the bottom of a window.
namespace Game::Losing {

using Services::Offers::GameplayOfferNotifier;
using Services::Revive::BirthdayOfferFooterPayload;
using Services::Revive::PiggyBankFooterPayload;
using Services::Revive::ReviveFooterBoxData;
using Services::Revive::ReviveMovesOfferFooterPayload;
using Services::Revive::StarterOfferFooterPayload;

struct OfferBoxTools {
    const Services::Localization::ITimerFormatter& timerFormatter;
    const Shop::SpecialPackViewContentBuilder& contentBuilder;
};

// Shows a buy button with the price, and the time that is left. The button only fires `PurchaseRequested`, and the
// feature that owns the offer makes the purchase.
class BaseTypedReviveFooterBoxView : public BaseView {
public:
    void Hide();

protected:
    // For offers that cost money.
    void PurchaseOffersInitialization(const ReviveFooterBoxData& data, const OfferBoxTools& tools);
    // For offers that cost coins or a rewarded video.
    void BaseInitialization(const ReviveFooterBoxData& data);

    virtual void TimerEndHandler() { Hide(); }
    virtual void SetTime(Engine::Ticks timeLeft) { m_time->SetText(m_tools->timerFormatter.FormatTime(timeLeft)); }
    void BuildPackContent(const ReviveFooterBoxData& data, Object& row, std::string_view featureId,
                          Services::Rewards::RewardType excluded = Services::Rewards::RewardType::Coins);

    Control<Shop::PriceButton> m_buy{this, "Buy"};
    Control<Label> m_time{this, "Time"};
    std::optional<OfferBoxTools> m_tools;
};

// Offers more moves when none are left in a level, or coins to buy them.
class MovesOfferFooterBoxView : public BaseTypedReviveFooterBoxView {
public:
    static constexpr std::string_view Template = "Losing/MovesOfferBox";
    void Initialize(const ReviveMovesOfferFooterPayload& data, const OfferBoxTools& tools);

private:
    Control<Label> m_title{this, "Title"};
    Control<Label> m_description{this, "Description"};
    Control<Image> m_picture{this, "Picture"};
    Control<Label> m_amount{this, "Amount"};
};

// A pack that celebrates the game's birthday.
class BirthdayOfferFooterBoxView : public BaseTypedReviveFooterBoxView {
public:
    static constexpr std::string_view Template = "Losing/BirthdayOfferBox";
    void Initialize(const BirthdayOfferFooterPayload& data, const OfferBoxTools& tools);

private:
    void SetTime(Engine::Ticks timeLeft) override {
        Shop::ShowBirthdayOfferTime(*m_time, timeLeft, m_tools->timerFormatter);
    }
    void TimerEndHandler() override { SetTime({}); }
    void ShowTag(const BirthdayOfferFooterPayload& data);

    Control<Object> m_tag{this, "Tag"};
    Control<Label> m_tagText{this, "Tag/Text"};
    Control<Object> m_background{this, "Background"};
    Control<Object> m_illustration{this, "Illustration"};
    Control<Object> m_coins{this, "Coins"};
    Control<Label> m_coinsText{this, "Coins/Text"};
    Control<Object> m_topRow{this, "TopRow"};
    Control<Object> m_bottomRow{this, "BottomRow"};
};

class PiggyBankFooterBoxView : public BaseTypedReviveFooterBoxView {
public:
    static constexpr std::string_view Template = "Losing/PiggyBankBox";
    void Initialize(const PiggyBankFooterPayload& data, const OfferBoxTools& tools);

private:
    Control<Label> m_title{this, "Title"};
    Control<Object> m_icon{this, "Icon"};
    Control<Label> m_coins{this, "Coins"};
    Control<Object> m_rewards{this, "Rewards"};
};

class StarterOfferFooterBoxView : public BaseTypedReviveFooterBoxView {
public:
    static constexpr std::string_view Template = "Losing/StarterOfferBox";
    void Initialize(const StarterOfferFooterPayload& data, const OfferBoxTools& tools);

private:
    Control<Object> m_mainReward{this, "Main"};
    Control<Image> m_mainRewardIcon{this, "Main/Icon"};
    Control<Label> m_mainRewardText{this, "Main/Text"};
    Control<Label> m_discount{this, "Tag/Text"};
    Control<Object> m_rewards{this, "Rewards"};
};

// Maps each type of offer to its type of view. These functions are only used in `decltype`, so they have no bodies.
MovesOfferFooterBoxView* ViewOf(const ReviveMovesOfferFooterPayload&);
BirthdayOfferFooterBoxView* ViewOf(const BirthdayOfferFooterPayload&);
PiggyBankFooterBoxView* ViewOf(const PiggyBankFooterPayload&);
StarterOfferFooterBoxView* ViewOf(const StarterOfferFooterPayload&);

}
