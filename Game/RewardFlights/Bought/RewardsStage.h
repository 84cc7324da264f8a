#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/DisposableAction.h"
#include "Engine/Objects/World.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::RewardFlights::Bought {

// Whether there is anything to see of it.
inline bool IsDisplayable(const Services::Rewards::GameRewardEntry& reward) {
    return reward.type != Services::Rewards::RewardType::None && reward.amount > 0;
}

// Puts each of them over the picture "Icon" of the tile that has shown it, from where it sets out.
void PutOver(std::span<IRewardItemView* const> items, const Object& tiles);

// A place on the screen where rewards land that have no counter. Its animator knows by the flag "Awaits" that some are on their
// way, and has a clip "land".
class RewardTargetAnchor : public Engine::AreaPart {
public:
    RewardTargetId target = RewardTargetId::None;
    RECORD(RewardTargetAnchor);

    void Await();
    void Land();
};

// A window in which rewards appear that the player has just got, and from which they fly to where they are kept.
struct IRewardsStage : IContract {
    virtual Object& RewardsRoot() = 0;
    virtual Object& TokensRoot() = 0;
    // The place in the world of the anchor for it, or the corner.
    virtual Engine::Vector2 GetTargetWorld(RewardTargetId target) = 0;
    virtual Task<> PlayAppearAsync() = 0;
    // One after another, with so many seconds behind each.
    virtual Task<> ResolveSequentialAsync(std::vector<IRewardItemView*> items, float stagger,
                                          RewardResolveContext context) = 0;
};

// Its template has "Rewards" with a clip "appear", "Tokens" for what flies, and a RewardTargetAnchor for each place.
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
    // Counters that were called for this go again, however it ends.
    const Engine::DisposableAction finished([&items, &context, life = this->Life()] {
        if (*life) OnRewardsFinished(items, context);
    });
    // Where there is no counter, the place itself answers.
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

// What happens on such a stage. The player has the rewards already.
class RewardsShow : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // Puts a picture of each there that can be shown. A feature may have its own.
    Task<std::vector<IRewardItemView*>> PrepareAsync(IRewardsStage& stage,
                                                     std::vector<Services::Rewards::GameRewardEntry> rewards,
                                                     std::string featureId = {});
    // Ends when the last one has landed.
    Task<> FlyAsync(IRewardsStage& stage, std::vector<IRewardItemView*> items, float stagger = 0);

private:
    Engine::Vector2 GetTargetWorld(IRewardsStage& stage, RewardTargetId target, Services::Rewards::RewardType type) const;
};

}
