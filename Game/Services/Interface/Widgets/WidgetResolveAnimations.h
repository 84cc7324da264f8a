#pragma once

#include <random>

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/Widgets/FeatureWidgetViewBase.h"

// How rewards fly into the button of the feature that they belong to. A template names one of these beside the button's view.
namespace Game::Services::Widgets {

// What buttons get: how many there are, and how far the bar fills, from 0 to 1. Other events use the one for keys, too.
struct WinStreakKeysPayload {
    int32_t keysCount = 0;
    float toProgress = 0;
    float fromProgress = 0;
};
struct PiggyBankCoinsPayload {
    int32_t coinsCount = 0;
    float toProgress = 0;
    float fromProgress = 0;
    bool isFull = false;
};

// Tokens appear beside the button, spread out, and fly into it in an arc. It hops, and then its bar fills.
class WidgetFlyResolveAnimationBase : public Engine::Component, public IFeatureWidgetResolveAnimation {
public:
    static constexpr bool NeedsPlace = true;
    WidgetFlyResolveAnimationBase(Engine::Tweens& tweens, Engine::Templates& templates)
        : m_tweens(tweens), m_templates(templates) {}

    std::string flyLabelPrefab;  // the template of a token
    int32_t maxVisualTokens = 5;
    // In seconds.
    float scatterDuration = 0.18f;
    float appearPause = 0.12f;
    float flyDuration = 0.28f;
    float progressFillDuration = 0.35f;
    float everySecondTokenStartDelay = 0.06f;  // of those that start later; all arrive together
    // In units of the screen.
    Engine::Vector2 spawnOffsetFromTarget{-190, 0};
    float spawnSpreadRadius = 80;
    float arcUp = 100;
    float randomArcOffset = 0;
    float minTokenScale = 0.8f;
    float maxTokenScale = 1;
    Engine::Reference<Engine::Object> fxParticle;  // shines when they land
    RECORD(WidgetFlyResolveAnimationBase);

protected:
    using Report = std::function<void(float part)>;
    static Report ReportTo(FeatureWidgetViewBase& view, const FeatureWidgetResolveContext& context);

    // Ends when the tokens have landed and are gone.
    Engine::Task<> FlyTokensAsync(FeatureWidgetViewBase& view, const FeatureWidgetResolveContext& context, int32_t count,
                                  Report report = {}, std::function<void()> onAppeared = {});
    Engine::Task<> UpdateProgressAsync(FeatureWidgetViewBase& view, float from, float to, const Report& report);

private:
    Engine::Task<> PassAsync(float seconds, float from, float to, const Report& report);

    Engine::Tweens& m_tweens;
    Engine::Templates& m_templates;
    std::minstd_rand m_random{std::random_device{}()};
};

class WinStreakKeysWidgetResolveAnimation : public WidgetFlyResolveAnimationBase {
public:
    using WidgetFlyResolveAnimationBase::WidgetFlyResolveAnimationBase;
    Engine::Task<> ResolveAsync(FeatureWidgetViewBase& view, const std::any& payload,
                                const FeatureWidgetResolveContext& context) override;
};

// The bar of this one says nothing of its tokens.
class DiggingTokensWidgetResolveAnimation : public WidgetFlyResolveAnimationBase {
public:
    using WidgetFlyResolveAnimationBase::WidgetFlyResolveAnimationBase;
    Engine::Task<> ResolveAsync(FeatureWidgetViewBase& view, const std::any& payload,
                                const FeatureWidgetResolveContext& context) override;
};

// The pig is pleased, and says when it is full.
class PiggyBankCoinsWidgetResolveAnimation : public WidgetFlyResolveAnimationBase {
public:
    using WidgetFlyResolveAnimationBase::WidgetFlyResolveAnimationBase;
    Engine::Task<> ResolveAsync(FeatureWidgetViewBase& view, const std::any& payload,
                                const FeatureWidgetResolveContext& context) override;

private:
    Engine::DisposableAction SayThatItIsFull();
};

// The race goes on elsewhere.
class RaceProgressWidgetResolveAnimation : public Engine::Component, public IFeatureWidgetResolveAnimation {
public:
    RECORD(RaceProgressWidgetResolveAnimation);
    Engine::Task<> ResolveAsync(FeatureWidgetViewBase&, const std::any&, const FeatureWidgetResolveContext&) override {
        co_return;
    }
};

}
