#pragma once

#include "Engine/Interface/Canvas.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Town {

// Floats over an object that can be built, with its price. It is a button as a whole.
class RegionObjectBubbleView : public BaseView {
public:
    Signal<> BuyClicked;
    // It costs more than there is.
    Signal<> TooDearClicked;

    void Bind(const std::string& title, int32_t costStars, bool isAffordable);
    // Grows from nothing, a little later than those before it.
    Task<> ShowAsync(float delay);
    void Hide() { m_animator->Play("hide"); }

private:
    Control<Button> m_buy{this, "Buy", BuyClicked};
    Control<Button> m_tooDear{this, "TooDear", TooDearClicked};
    Control<Engine::CanvasGroup> m_group{this, "Buy"};
    Control<Label> m_title{this, "Title"};
    Control<Object> m_star{this, "Star"};
    Control<Label> m_cost{this, "Cost"};
    Control<Animator> m_animator{this, ""};
};

// At the end of a region: what it has brought, and the way on.
class RegionFinaleView : public BaseView {
public:
    Signal<> GoOnClicked;

    void Show(const std::string& place, const std::string& goOn);
    void Hide() { m_animator->Play("hide"); }
    // One of the regions that the player has built.
    void AddPlace(const std::string& postcard);
    struct Reward {
        std::string icon;
        std::string text;
    };
    // Gives where they fly from.
    std::vector<Object*> AddRewards(const std::vector<Reward>& rewards);

private:
    Control<Animator> m_animator{this, ""};
    Control<Button> m_goOn{this, "Next", GoOnClicked};
    Control<Label> m_goOnText{this, "Next"};
    Control<Label> m_place{this, "Place"};
    Control<Object> m_panel{this, "Panel"};
    Control<Object> m_rewards{this, "Rewards"};
};

// What lies over the scene of a region: its name, how far it is, and what can be bought.
class RegionScreenView : public GameAnimatedWindowView {
public:
    Signal<> CloseClicked, CompleteCityClicked;

    void SetRegionName(const std::string& name) { m_name->SetText(name); }
    void SetProgress(int32_t current, int32_t total);
    // What the numbers that rise over buildings count for: the next gift on the way, if there is one.
    void SetNextGift(int32_t current, int32_t required);
    void HideNextGift() { m_gift->SetActive(false); }
    // A finished region has nothing more to count.
    void HideProgress() { m_progressBar->SetActive(false); }
    // Comes into view, once it shows what is so.
    void Appear() { m_animator->Play("show"); }
    // Leaves the screen to something that is built, and comes back.
    void StepAside() { m_animator->Play("aside"); }
    void ComeBack() { m_animator->Play("back"); }

    // "Finish the village", for all the stars that are left to pay.
    void OfferCompleteCity(const std::string& text, int32_t costStars);
    void HideOffer();
    // How many stars are missing, and where they come from.
    void ExplainStars(int32_t missing);
    // With a look at the next region, or without one.
    RegionFinaleView& AddFinale(const std::string& nextPostcard);

    // Bubbles stand over `anchor`, or without one below each other. Those that are given back are used again.
    RegionObjectBubbleView& AcquireBubble();
    void ReleaseBubble(RegionObjectBubbleView& bubble);
    void PlaceBubble(RegionObjectBubbleView& bubble, const Object* anchor, int32_t fallbackIndex);

    // Where stars, rewards and numbers fly, and where stars come from.
    Object& FlyLayer() const { return *m_flyLayer; }
    Object& StarsSource() const { return *m_starsSource; }
    Object& WayHome() const { return m_close->Owner(); }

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
