#pragma once

#include "Game/Services/Windows/Contracts/RewardResolveContext.h"
#include "Game/Services/Windows/Window.h"

namespace Game::RewardFlights::Bought {

// Whether there is anything to see of it.
inline bool IsDisplayable(const Services::Rewards::GameRewardEntry& reward) {
    return reward.type != Services::Rewards::RewardType::None && reward.amount > 0;
}

// A place on the screen where rewards land that have no counter. Its animator knows by the flag "Awaits" that some are on their
// way, and has a clip "land".
class RewardTargetAnchor : public Engine::AreaPart {
public:
    RewardTargetId target = RewardTargetId::None;
    RECORD(RewardTargetAnchor);

    void Await();
    void Land();
};

struct IPurchaseSuccessRewardsView : IContract {
    Signal<> TapPressed;  // blocked until somebody waits for it
    virtual Object& RewardsRoot() = 0;
    virtual Object& TokensRoot() = 0;
    // The place in the world of the anchor for it, or the corner.
    virtual Engine::Vector2 GetTargetWorld(RewardTargetId target) = 0;
    // Whether all but the rewards lies in the dark.
    virtual void SetDim(bool isDim) = 0;
    // Without one the template says something.
    virtual void SetTitle(const std::string& title) = 0;
    virtual void SetTapHintVisible(bool isVisible) = 0;
    virtual Task<> PlayAppearAsync() = 0;
    // One after another, with so many seconds behind each.
    virtual Task<> ResolveSequentialAsync(std::vector<IRewardItemView*> items, float stagger,
                                          RewardResolveContext context) = 0;
};

class PurchaseSuccessRewardsWindowView : public GameAnimatedWindowView, public IPurchaseSuccessRewardsView {
public:
    // A page of the menu that opens meanwhile would hide a popup.
    PurchaseSuccessRewardsWindowView() { windowType = Velmora::Windows::WindowType::Overlay; }
    void PreInitialize() override;

private:
    Object& RewardsRoot() override { return *m_rewards; }
    Object& TokensRoot() override { return *m_tokens; }
    Engine::Vector2 GetTargetWorld(RewardTargetId target) override;
    void SetDim(bool isDim) override { m_dim->SetActive(isDim); }
    void SetTitle(const std::string& title) override;
    void SetTapHintVisible(bool isVisible) override { m_tapHint->SetActive(isVisible); }
    Task<> PlayAppearAsync() override;
    Task<> ResolveSequentialAsync(std::vector<IRewardItemView*> items, float stagger, RewardResolveContext context) override;
    RewardTargetAnchor* FindAnchor(RewardTargetId target);

    Control<Button> m_tapCatcher{this, "TapCatcher", TapPressed};
    Control<Object> m_dim{this, "Dim"};
    Control<Object> m_tapHint{this, "TapHint"};
    Control<Label> m_title{this, "Title"};
    Control<Object> m_rewards{this, "Rewards"};
    Control<Animator> m_appearing{this, "Rewards"};
    Control<Object> m_tokens{this, "Tokens"};
};

// Shows what was bought: everything pops in together, and then one after another flies to where it is kept. The opener hears
// true when all have landed, and false if the screen went before. Events that give rewards have a screen like this one, too.
class PurchaseSuccessRewardsPresenter : public Presenter<IPurchaseSuccessRewardsView, PurchaseSuccessRewardsPayload> {
public:
    using Presenter::Presenter;
    void Initialize() override;

protected:
    // The last step when all have landed.
    virtual Task<> CloseInternal();

private:
    Task<> ShowAsync();
    // False if there is nothing to show.
    Task<bool> PlayAsync();
    Task<> WaitForTapOrDelayAsync();
    Task<> CloseWithoutFlightAsync();
    Engine::Vector2 GetTargetWorld(RewardTargetId target) const;
};

}
