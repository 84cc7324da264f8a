#pragma once

#include "Engine/Frame/Frame.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Interface/Ui/Flights/ScatterFly.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"

// Animation of a received reward: its image scatters into tokens, which fly to a counter. It is a component on the same
// object as the reward's view. There are two variants: MainFlow::ScatterFlyToTargetResolve for the main screen, where
// rewards follow each other, and Rewards::ScatterFlyToTargetResolve for windows that show several rewards at once.
namespace Game::Services::Ui {

class ScatterFlyToTargetResolveBase : public Engine::Component {
public:
    static constexpr bool NeedsPlace = true;
    ScatterFlyToTargetResolveBase(Engine::Tweens& tweens, Engine::Frame& frame, Engine::Templates& templates)
        : m_tweens(tweens), m_frame(frame), m_templates(templates), m_batch(tweens, frame) {}

    Windows::RewardTargetId targetKey = Windows::RewardTargetId::None;
    std::string tokenPrefab;  // template of a token; if empty, nothing flies
    Engine::Reference<Engine::Object> tokensParent;
    int32_t minTokens = 10;
    int32_t maxTokens = 20;
    float minTokenScale = 1;
    float maxTokenScale = 1.25f;
    float scatterRadius = 300;  // in units of the tokens' parent object
    Engine::Vector2 arc;        // offset of the middle of the path from the straight line, in the same units
    // All times are in seconds.
    float scatterDuration = 1;
    float spawnDelay = 0.01f;
    float flyDelay = 5;
    float flyDuration = 0.8f;
    bool useUnscaledTime = true;
    bool hideSourceOnStart = true;
    Engine::Reference<Engine::CanvasGroup> sourceCanvasGroup;
    float sourceFadeDuration = 0.08f;
    RECORD(ScatterFlyToTargetResolveBase);

protected:
    Engine::Object& ParentOfTokens(Engine::Object* tokensRoot, Engine::Area& item) const;
    void FadeOutSource(Engine::CanvasGroup* group, Engine::Object& root);
    int32_t RandomCount();
    float RandomScale();
    // The caller must add `acquire` and the callbacks.
    ScatterFlyBatchRequest Request(int32_t count, Engine::Vector2 from, Engine::Vector2 to,
                                   const Engine::Object& parent) const;

    Engine::Tweens& m_tweens;
    Engine::Frame& m_frame;
    Engine::Templates& m_templates;
    ScatterFlyBatch m_batch;
    std::minstd_rand m_random{std::random_device{}()};
};

namespace MainFlow {

class ScatterFlyToTargetResolve : public ScatterFlyToTargetResolveBase, public Windows::IMainFlowRewardResolveAnimation {
public:
    using ScatterFlyToTargetResolveBase::ScatterFlyToTargetResolveBase;
    Engine::Task<> ResolveAsync(Windows::IMainRewardItemView& item,
                                const Windows::MainFlowRewardResolveContext& context) override;

private:
    static Engine::Task<> AllowNextAfterAsync(Engine::Frame& frame, double seconds, Engine::TimeKind time,
                                              std::function<void()> allowNext);

    std::optional<ScatterTokenPool> m_pool;
};

}

namespace Rewards {

class ScatterFlyToTargetResolve : public ScatterFlyToTargetResolveBase,
                                  public Windows::IRewardResolveAnimation,
                                  public Windows::ITokenSpriteResolve {
public:
    using ScatterFlyToTargetResolveBase::ScatterFlyToTargetResolveBase;
    Engine::Task<> ResolveAsync(Windows::IRewardItemView& item, const Windows::RewardResolveContext& context) override;

    void SetTokenSprite(std::string_view sprite) override { m_nextFlight.sprite = sprite; }
    void SetTokenPrefab(std::string address) { m_nextFlight.prefab = std::move(address); }
    void SetTokenScale(float multiplier) { m_nextFlight.scale = multiplier > 0 ? multiplier : 1; }

private:
    struct Tokens {
        std::string prefab;
        std::string sprite;
        float scale = 1;
    };

    int32_t GetRewardCount(const Windows::IRewardItemView& item);
    ScatterFlyToTargetInstanceDto CreateToken(const Tokens& tokens, Engine::Object& parent);

    Tokens m_nextFlight;
};

}

}
