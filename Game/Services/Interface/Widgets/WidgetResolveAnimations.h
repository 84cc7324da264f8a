#pragma once

#include <random>

#include "Engine/Interface/ParticleImage.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/Widgets/FeatureWidgetViewBase.h"

// Animations of rewards that fly to the button of their feature.
namespace Game::Services::Widgets {

// Data for the animations: the number of tokens or coins, and the progress of the button's bar before and after, from 0
// to 1. WinStreakKeysPayload is also used by other events.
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

// Tokens appear beside the button, scatter and fly to it in an arc.
class WidgetFlyResolveAnimationBase : public Engine::Component, public IFeatureWidgetResolveAnimation {
public:
    static constexpr bool NeedsPlace = true;
    WidgetFlyResolveAnimationBase(Engine::Tweens& tweens, Engine::Templates& templates)
        : m_tweens(tweens), m_templates(templates) {}

    std::string flyLabelPrefab;  // template of a token
    int32_t maxVisualTokens = 5;
    // All times are in seconds.
    float scatterDuration = 0.18f;
    float appearPause = 0.12f;
    float flyDuration = 0.28f;
    float progressFillDuration = 0.35f;
    float everySecondTokenStartDelay = 0.06f;  // start delay of every second token; all tokens arrive at the same time
    // The next four values are in units of the canvas.
    Engine::Vector2 spawnOffsetFromTarget{-190, 0};
    float spawnSpreadRadius = 80;
    float arcUp = 100;
    float randomArcOffset = 0;
    float minTokenScale = 0.8f;
    float maxTokenScale = 1;
    Engine::Reference<Engine::ParticleImage> fxParticle;  // sparks for the arrival of tokens; may be null
    RECORD(WidgetFlyResolveAnimationBase);

protected:
    using Report = std::function<void(float part)>;
    static Report ReportTo(FeatureWidgetViewBase& view, const FeatureWidgetResolveContext& context);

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

class DiggingTokensWidgetResolveAnimation : public WidgetFlyResolveAnimationBase {
public:
    using WidgetFlyResolveAnimationBase::WidgetFlyResolveAnimationBase;
    Engine::Task<> ResolveAsync(FeatureWidgetViewBase& view, const std::any& payload,
                                const FeatureWidgetResolveContext& context) override;
};

class PiggyBankCoinsWidgetResolveAnimation : public WidgetFlyResolveAnimationBase {
public:
    using WidgetFlyResolveAnimationBase::WidgetFlyResolveAnimationBase;
    Engine::Task<> ResolveAsync(FeatureWidgetViewBase& view, const std::any& payload,
                                const FeatureWidgetResolveContext& context) override;

private:
    Engine::DisposableAction ShowFullText();
};

// Plays nothing, because no rewards fly to the button of the weekend race.
class RaceProgressWidgetResolveAnimation : public Engine::Component, public IFeatureWidgetResolveAnimation {
public:
    RECORD(RaceProgressWidgetResolveAnimation);
    Engine::Task<> ResolveAsync(FeatureWidgetViewBase&, const std::any&, const FeatureWidgetResolveContext&) override {
        co_return;
    }
};

}
