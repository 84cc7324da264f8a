#pragma once

#include "Game/LiveOps/EndlessTreasure/EndlessTreasurePopupState.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"
#include "Game/Shop/PackContent.h"
#include "Game/Shop/PriceButton.h"

namespace Game::LiveOps::EndlessTreasure {

struct StepContents {
    const Shop::SpecialPackViewContentBuilder& rewards;
    std::function<Shop::PackPrice(const std::string& productId)> priceOf;  // empty price while the store is not ready
};

class EndlessTreasureStepView : public BaseView {
public:
    Signal<> ClaimPressed;
    Signal<> LockedPressed;

    void Setup(const EndlessTreasureStepViewData& step, bool hasGems, const StepContents& contents);
    void SetLoading(bool isLoading);

    Task<> PlayClaimedAsync() { co_await m_animator->PlayToEnd("claim"); }
    Task<> PlayGoneAsync() { co_await m_animator->PlayToEnd("go"); }
    Task<> PlayUnlockAsync() { co_await m_animator->PlayToEnd("unlock"); }
    void ShakeLock();

    const Object& LockPlace() const { return m_locked->Owner(); }
    const Object& GemPlace() const { return *m_gems; }
    // Places each flying reward over its picture in this step, where its flight starts.
    void PlaceRewardsOver(std::span<IRewardItemView* const> items) const;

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
    Control<Object> m_lockedVideo{this, "LockedVideo"};
    Control<Object> m_lockedLoader{this, "LockedLoader"};
};

}
