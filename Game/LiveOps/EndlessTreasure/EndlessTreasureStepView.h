#pragma once

#include "Game/LiveOps/EndlessTreasure/EndlessTreasurePopupState.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"
#include "Game/Shop/PackContent.h"
#include "Game/Shop/PriceButton.h"

namespace Game::LiveOps::EndlessTreasure {

// What prices and pictures of rewards are made from.
struct StepContents {
    const Shop::SpecialPackViewContentBuilder& rewards;
    std::function<Shop::PackPrice(const std::string& productId)> priceOf;  // none as long as the store says nothing
};

// A gift of the chain: what is in it, the gems that it brings, and its button, which has a lock before its turn. Its templates
// are LiveOps/EndlessTreasure/Step and, for the long chain, SmallStep.
class EndlessTreasureStepView : public BaseView {
public:
    Signal<> ClaimPressed;
    Signal<> LockedPressed;

    void Setup(const EndlessTreasureStepViewData& step, bool hasGems, const StepContents& contents);
    // The button waits for a video.
    void SetLoading(bool isLoading);

    // The button gives way to a tick.
    Task<> PlayClaimedAsync() { co_await m_animator->PlayToEnd("claim"); }
    Task<> PlayGoneAsync() { co_await m_animator->PlayToEnd("go"); }
    // Its turn has come.
    Task<> PlayUnlockAsync() { co_await m_animator->PlayToEnd("unlock"); }
    // A tap on a lock that shakes already changes nothing.
    void ShakeLock();

    const Object& LockPlace() const { return m_locked->Owner(); }
    const Object& GemPlace() const { return *m_gems; }
    // Each over its picture, from where it sets out.
    void PutOver(std::span<IRewardItemView* const> items) const;

private:
    void ShowPrice(const EndlessTreasureStepViewData& step, const Shop::PackPrice& price);

    Control<Animator> m_animator{this, ""};
    Control<Object> m_rewards{this, "Row"};
    Control<Object> m_gems{this, "Gems"};
    Control<Label> m_gemCount{this, "GemCount"};
    Control<Shop::PriceButton> m_claim{this, "Claim", ClaimPressed};
    Control<Shop::PriceButton> m_watch{this, "Watch", ClaimPressed};
    Control<Object> m_video{this, "Video"};
    Control<Button> m_locked{this, "Locked", LockedPressed};
    Control<Animator> m_lock{this, "Locked"};
    Control<Label> m_lockedPrice{this, "LockedPrice"};
    Control<Object> m_lockedLoader{this, "LockedLoader"};
};

}
