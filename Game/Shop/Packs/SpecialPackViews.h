#pragma once

#include "Game/Shop/BirthdayOfferViews.h"
#include "Game/Shop/Packs/PackViews.h"

namespace Game::Shop {

class SpecialPackView : public BaseView {
public:
    static constexpr std::string_view Template = "Shop/SpecialPack";

    // Fired with the product id.
    Signal<const std::string&> BuyButtonPressed;

    void Initialize(const PackViewTools& tools, bool useNewUi);
    void UpdateContent(const SpecialPackPayload& pack);
    // Call this when the player has bought the removal of ads. If the pack has a replacement, shows that instead.
    void RefreshPackContent();

    // SlotId is the pack's id in `shopConfig`. PackId is the product that it sells now.
    const std::string& SlotId() const { return m_payload.specialPack.id; }
    const std::string& PackId() const { return m_packId; }
    int32_t Priority() const { return m_priority; }
    bool GrantsNoAds() const { return m_grantsNoAds; }
    bool HasReplacement() const { return m_payload.replacedPack && m_payload.replacedPack->enable; }

protected:
    // `shown` is the pack that is sold now: `pack.specialPack` or its replacement.
    void Show(const SpecialPackPayload& pack, const SpecialPack& shown, const std::string& packId, const PackPrice& price);
    void ShowRewards(std::span<const GameRewardEntry> rewards, RewardType excluded);
    void ShowMainReward(const std::string& icon, const std::string& amount);
    void ShowCoins(int32_t amount);
    // Replaces the picture in `place` with a template, which is scaled to the same height.
    void ShowPicture(Object& place, const std::string& address, Engine::Templates::Parameters parameters = {});

    std::optional<PackViewTools> m_tools;
    Control<Label> m_title{this, "Title"};
    Control<Object> m_picture{this, "Picture"};
    Control<Object> m_background{this, "Background"};
    Control<Object> m_tag{this, "Tag"};
    Control<Label> m_tagText{this, "Tag/Text"};
    Control<Object> m_time{this, "Time"};
    Control<Label> m_timeText{this, "Time/Text"};
    Control<PriceButton> m_buy{this, "Buy"};

private:
    SpecialPackPayload m_payload;
    std::string m_packId;
    int32_t m_priority = 0;
    bool m_grantsNoAds = false;
    bool m_useNewUi = false;
    Control<Object> m_noAdsPicture{this, "NoAds"};
    Control<Object> m_rewards{this, "Rewards"};
    Control<Object> m_main{this, "Main"};
    Control<Image> m_mainIcon{this, "Main/Icon"};
    Control<Label> m_mainText{this, "Main/Text"};
};

class OfferPackView : public SpecialPackView {
protected:
    void ShowOffer(const OfferPackPayload& pack);
    void ShowDiscount(int32_t percent) { m_tagText->SetTextByKey("StarterOffer/Percent", {std::to_string(percent)}); }

private:
    virtual void SetTime(Engine::Ticks timeLeft);

    GameplayOfferNotifier* m_notifier = nullptr;
};

class StarterOfferPackView : public OfferPackView {
public:
    static constexpr std::string_view Template = "Shop/StarterOfferPack";
    void UpdateContent(const StarterOfferPackPayload& pack);
};

class PiggyBankPackView : public OfferPackView {
public:
    static constexpr std::string_view Template = "Shop/PiggyBankPack";
    void UpdateContent(const PiggyBankPackPayload& pack);
};

class BirthdayOfferPackView : public OfferPackView {
public:
    static constexpr std::string_view Template = "Shop/BirthdayOfferPack";
    void UpdateContent(const BirthdayOfferPackPayload& pack);

private:
    void SetTime(Engine::Ticks timeLeft) override;
    void ShowRewardRows(std::span<const GameRewardEntry> rewards);

    Control<Object> m_topRow{this, "TopRow"};
    Control<Object> m_bottomRow{this, "BottomRow"};
};

// Maps each type of payload to its type of view. These functions are only used in `decltype`, so they have no bodies.
SpecialPackView* ViewOf(const SpecialPackPayload&);
StarterOfferPackView* ViewOf(const StarterOfferPackPayload&);
PiggyBankPackView* ViewOf(const PiggyBankPackPayload&);
BirthdayOfferPackView* ViewOf(const BirthdayOfferPackPayload&);

}
