#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/DisposableAction.h"
#include "Engine/Objects/World.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::RewardFlights::Bought {

inline bool IsDisplayable(const Services::Rewards::GameRewardEntry& reward) {
    return reward.type != Services::Rewards::RewardType::None && reward.amount > 0;
}

// For windows that already show the rewards as tiles. The children of `tiles` must have the same order as `items`.
// Moves each item to the object "Icon" of its tile, so that its flight starts there. Hides the item's amount, because
// the tile shows the amount too.
void PlaceRewardsOver(std::span<IRewardItemView* const> items, const Object& tiles);

// A target on the screen for rewards without a counter. Its animator has a flag "Awaits", which is set while a reward
// is flying to it, and a clip "land".
class RewardTargetAnchor : public Engine::AreaPart {
public:
    RewardTargetId target = RewardTargetId::None;
    RECORD(RewardTargetAnchor);

    void Await();
    void Land();
};

// A window in which the player's new rewards appear, and from which they fly to their counters.
struct IRewardsStage : IContract {
    virtual Object& RewardsRoot() = 0;
    virtual Object& TokensRoot() = 0;
    // World position of the anchor for `target`. Returns {0, 0} if there is none.
    virtual Engine::Vector2 GetTargetWorld(RewardTargetId target) = 0;
    virtual Task<> PlayAppearAsync() = 0;
    // Plays the animations of the items one after another, with a pause of `stagger` seconds after each.
    virtual Task<> ResolveSequentialAsync(std::vector<IRewardItemView*> items, float stagger,
                                          RewardResolveContext context) = 0;
};

// The window's template needs an object "Rewards" with a clip "appear", an object "Tokens" as parent of the flying
// tokens, and a RewardTargetAnchor for each target.
template <class TWindow, class TContract>
class RewardsStageView : public TWindow, public TContract {
public:
    Object& RewardsRoot() override { return *m_rewards; }
    Object& TokensRoot() override { return *m_tokens; }
    Engine::Vector2 GetTargetWorld(RewardTargetId target) override {
        const auto* anchor = FindAnchor(target);
        return anchor ? anchor->Owner().WorldPosition() : Engine::Vector2{};
    }
    Task<> PlayAppearAsync() override { co_await m_appearing->PlayToEnd("appear"); }
    Task<> ResolveSequentialAsync(std::vector<IRewardItemView*> items, float stagger, RewardResolveContext context) override;

private:
    RewardTargetAnchor* FindAnchor(RewardTargetId target) {
        RewardTargetAnchor* found = nullptr;
        this->Owner().template ForEach<RewardTargetAnchor>([&](RewardTargetAnchor& anchor) {
            if (anchor.target == target) found = &anchor;
        });
        return found;
    }

    Control<Object> m_rewards{this, "Rewards"};
    Control<Animator> m_appearing{this, "Rewards"};
    Control<Object> m_tokens{this, "Tokens"};
};

template <class TWindow, class TContract>
Task<> RewardsStageView<TWindow, TContract>::ResolveSequentialAsync(std::vector<IRewardItemView*> items, float stagger,
                                                                    RewardResolveContext context) {
    OnRewardsPrepared(items, context);
    // Hides the counters that were shown for these rewards, even if an animation fails or is cancelled.
    const Engine::DisposableAction finished([&items, &context, life = this->Life()] {
        if (*life) OnRewardsFinished(items, context);
    });
    // The callbacks in `answered` call those in `context`. If a reward flies to a RewardTargetAnchor instead of a
    // counter, they also start the animations of the anchor.
    RewardResolveContext answered = context;
    RewardTargetAnchor* anchor = nullptr;
    answered.getTargetWorld = [&](RewardTargetId target) {
        const Engine::Vector2 place = context.getTargetWorld(target);
        anchor = FindAnchor(target);
        if (anchor && anchor->Owner().WorldPosition() != place) anchor = nullptr;
        if (anchor) anchor->Await();
        return place;
    };
    answered.onTokenArrived = [&](IRewardItemView& item, int32_t tokenIndex, int32_t tokenCount) {
        if (anchor) anchor->Land();
        context.onTokenArrived(item, tokenIndex, tokenCount);
    };
    for (auto* item : items) {
        co_await item->ResolveAsync(answered);
        if (stagger > 0) co_await this->World().Frame().Seconds(stagger, {}, Engine::TimeKind::Unscaled);
    }
}

// Shows rewards in an IRewardsStage and lets them fly to their counters. This is only the animation: the rewards are
// already in the player's save.
class RewardsShow : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // Creates an item for each reward that can be shown. `featureId` selects the feature's own templates, if it has
    // any.
    Task<std::vector<IRewardItemView*>> PrepareAsync(IRewardsStage& stage,
                                                     std::vector<Services::Rewards::GameRewardEntry> rewards,
                                                     std::string featureId = {});
    // `onLanded` is called each time an item has arrived.
    Task<> FlyAsync(IRewardsStage& stage, std::vector<IRewardItemView*> items, float stagger = 0,
                    std::function<void()> onLanded = {});

private:
    Engine::Vector2 GetTargetWorld(IRewardsStage& stage, RewardTargetId target, Services::Rewards::RewardType type) const;
};

}
