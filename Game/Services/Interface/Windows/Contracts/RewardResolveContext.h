#pragma once

#include <functional>
#include <span>

#include "Engine/Interface/Canvas.h"
#include "Engine/Math/Vector2.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

// Animations of rewards on a screen: each reward scatters into tokens, which fly to a counter. The callbacks of
// RewardResolveContext tell the screen about each step. They can be empty, but a RewardsStageView needs
// `getTargetWorld` and `onTokenArrived`.
namespace Game::Services::Windows {

enum class RewardTargetId : int32_t { None = 0, CoinsCounter = 1, BottomBar = 2, LivesCounter = 3, PuzzleCounter = 10 };
ENUM_NAMES(RewardTargetId, None, CoinsCounter, BottomBar, LivesCounter, PuzzleCounter)

struct RewardResolveContext;

class IRewardItemView {
public:
    virtual ~IRewardItemView() = default;
    virtual Rewards::RewardType Type() const = 0;
    virtual int32_t Amount() const = 0;
    virtual Engine::Area& RectTransform() = 0;
    virtual Engine::CanvasGroup* CanvasGroup() = 0;
    virtual Engine::Object& Root() = 0;
    virtual Engine::Task<> ResolveAsync(const RewardResolveContext& context) = 0;
    // Hides the reward after its animation.
    virtual void Consume() = 0;
};

struct RewardResolveContext {
    using OnItem = std::function<void(IRewardItemView&)>;

    // Returns the target of the tokens as a world position.
    std::function<Engine::Vector2(RewardTargetId)> getTargetWorld;
    Engine::Object* tokensRoot = nullptr;
    OnItem onRewardsPrepared;
    OnItem onResolveStarted;
    std::function<void(IRewardItemView&, int32_t tokenIndex, int32_t tokenCount)> onTokenArrived;
    OnItem onTokenSpawned;
    OnItem onResolveFinished;
    OnItem onRewardsFinished;
};

class IRewardResolveAnimation {
public:
    virtual ~IRewardResolveAnimation() = default;
    virtual Engine::Task<> ResolveAsync(IRewardItemView& item, const RewardResolveContext& context) = 0;
};

class ITokenSpriteResolve {
public:
    virtual ~ITokenSpriteResolve() = default;
    virtual void SetTokenSprite(std::string_view sprite) = 0;
};

// Call this before the animation of the first reward.
inline void OnRewardsPrepared(std::span<IRewardItemView* const> items, const RewardResolveContext& context) {
    if (!context.onRewardsPrepared) return;
    for (IRewardItemView* item : items) context.onRewardsPrepared(*item);
}
// Call this after the animation of the last reward.
inline void OnRewardsFinished(std::span<IRewardItemView* const> items, const RewardResolveContext& context) {
    if (!context.onRewardsFinished) return;
    for (IRewardItemView* item : items) context.onRewardsFinished(*item);
}

// The types below are for MainRewardsQueuePlayer, which animates rewards on the main screen.
enum class MainFlowRewardTargetId : int32_t { None, CoinsCounter, BottomBar };

struct MainFlowRewardResolveContext;

class IMainRewardItemView {
public:
    virtual ~IMainRewardItemView() = default;
    virtual void SetData(Rewards::RewardType type, int32_t amount) = 0;
    virtual Rewards::RewardType Type() const = 0;
    virtual Engine::Area& RectTransform() = 0;
    virtual Engine::CanvasGroup* CanvasGroup() = 0;
    virtual Engine::Object& Root() = 0;
    virtual Engine::Task<> ResolveAsync(const MainFlowRewardResolveContext& context) = 0;
    virtual void Consume() = 0;
};

struct MainFlowRewardResolveContext {
    using OnItem = std::function<void(IMainRewardItemView&)>;

    std::function<Engine::Vector2(MainFlowRewardTargetId)> getTargetWorld;
    Engine::Object* tokensRoot = nullptr;
    OnItem onResolveStarted;
    std::function<void(IMainRewardItemView&, int32_t tokenIndex, int32_t tokenCount)> onTokenArrived;
    OnItem onResolveFinished;
    // Called as soon as the animation of the next reward may start.
    OnItem onAllowNextResolve;
};

class IMainFlowRewardResolveAnimation {
public:
    virtual ~IMainFlowRewardResolveAnimation() = default;
    virtual Engine::Task<> ResolveAsync(IMainRewardItemView& item, const MainFlowRewardResolveContext& context) = 0;
};

}
