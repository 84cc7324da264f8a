#pragma once

#include "Engine/Interface/Canvas.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Town {

// A bubble with a price over an object that can be built.
class RegionObjectBubbleView : public BaseView {
public:
    Signal<> BuyClicked;
    Signal<> TooExpensiveClicked;

    void Bind(const std::string& title, int32_t costStars, bool isAffordable);
    Task<> ShowAsync(float delaySeconds);
    void Hide() { m_animator->Play("hide"); }

private:
    Control<Button> m_buy{this, "Buy", BuyClicked};
    Control<Button> m_tooExpensive{this, "TooDear", TooExpensiveClicked};
    Control<Engine::CanvasGroup> m_group{this, "Buy"};
    Control<Label> m_title{this, "Title"};
    Control<Object> m_tail{this, "Tail"};
    Control<Object> m_star{this, "Star"};
    Control<Label> m_cost{this, "Cost"};
    Control<Animator> m_animator{this, ""};
};

// Shows the rewards of a completed region, and a button to continue.
class RegionFinaleView : public BaseView {
public:
    Signal<> GoOnClicked;

    void Show(const std::string& place, const std::string& goOn);
    void Hide() { m_animator->Play("hide"); }
    // Adds the picture of a region that the player has completed.
    void AddPlace(const std::string& postcard);
    struct Reward {
        std::string icon;
        std::string text;
    };
    // Returns the pictures of the rewards, from which their flights start.
    std::vector<Object*> AddRewards(const std::vector<Reward>& rewards);

private:
    Control<Animator> m_animator{this, ""};
    Control<Button> m_goOn{this, "Next", GoOnClicked};
    Control<Label> m_goOnText{this, "Next"};
    Control<Label> m_place{this, "Place"};
    Control<Object> m_panel{this, "Panel"};
    Control<Object> m_rewards{this, "Rewards"};
};

// The screen over the scene of a region.
class RegionScreenView : public GameAnimatedWindowView {
public:
    Signal<> CloseClicked, CompleteCityClicked;

    void SetRegionName(const std::string& name) { m_name->SetText(name); }
    void SetProgress(int32_t current, int32_t total);
    void SetNextGift(int32_t currentXp, int32_t requiredXp);
    void HideNextGift() { m_gift->SetActive(false); }
    void HideProgress() { m_progressBar->SetActive(false); }
    // Shows the screen with an animation. Call it after the texts are set.
    void Appear() { m_animator->Play("show"); }
    void HideForBuilding() { m_animator->Play("aside"); }
    void ShowAfterBuilding() { m_animator->Play("back"); }

    // Shows the button that buys everything that is left in the region.
    void OfferCompleteCity(const std::string& text, int32_t costStars);
    void HideOffer();
    void ExplainStars(int32_t missing);
    // `nextPostcard` is empty after the last region.
    RegionFinaleView& AddFinale(const std::string& nextPostcard);

    RegionObjectBubbleView& AcquireBubble();
    void ReleaseBubble(RegionObjectBubbleView& bubble);
    // Without an anchor, bubbles are placed below each other, by `fallbackIndex`.
    void PlaceBubble(RegionObjectBubbleView& bubble, const Object* anchor, int32_t fallbackIndex);

    Object& FlyLayer() const { return *m_flyLayer; }
    // Stars start here if the stars counter is not visible.
    Object& StarsSource() const { return *m_starsSource; }
    Object& HomeButton() const { return m_close->Owner(); }

private:
    static constexpr float FallbackBubbleSpacing = 180;

    Control<Animator> m_animator{this, ""};
    Control<Button> m_close{this, "Close", CloseClicked, Blocked::DuringShow};
    Control<Button> m_completeCity{this, "CompleteCity", CompleteCityClicked, Blocked::DuringShow};
    Control<Label> m_name{this, "Name"};
    Control<Engine::Area> m_fill{this, "Fill"};
    Control<Object> m_progressBar{this, "Progress"};
    Control<Label> m_progress{this, "Progress/Text"};
    Control<Label> m_completeCityText{this, "CompleteCity/Row/Text"};
    Control<Label> m_completeCityCost{this, "CompleteCity/Row/Cost"};
    Control<Object> m_gift{this, "Gift"};
    Control<Label> m_giftText{this, "Gift/Text"};
    Control<Animator> m_stars{this, "Stars"};
    Control<Label> m_starsText{this, "Stars/Text"};
    Control<Object> m_bubblesLayer{this, "Bubbles"};
    Control<Object> m_finale{this, "Finale"};
    Control<Object> m_flyLayer{this, "Flying"};
    Control<Object> m_starsSource{this, "StarsSource"};
    std::vector<RegionObjectBubbleView*> m_freeBubbles;
};

}
