#include "Game/Services/Interface/Widgets/WidgetResolveAnimations.h"

#include <algorithm>
#include <numbers>

#include "Engine/Events/DisposableAction.h"
#include "Engine/Movement/Flight.h"
#include "Engine/Movement/Properties.h"
#include "Engine/Objects/World.h"
#include "Game/Services/Content/Audio/ButtonWithAudio.h"

namespace Game::Services::Widgets {

using Audio::AudioClipType;
using Engine::Object;
using Engine::Task;
using Engine::Vector2;

RECORD_MEMBERS(WidgetFlyResolveAnimationBase, "WidgetFlyResolveAnimation", flyLabelPrefab, maxVisualTokens, scatterDuration,
               appearPause, flyDuration, progressFillDuration, everySecondTokenStartDelay, spawnOffsetFromTarget,
               spawnSpreadRadius, arcUp, randomArcOffset, minTokenScale, maxTokenScale, fxParticle)
RECORD_MEMBERS(RaceProgressWidgetResolveAnimation, "RaceProgressWidgetResolveAnimation")

static constexpr float ScatterPhaseProgressEnd = 0.15f;
static constexpr float PausePhaseProgressEnd = 0.22f;
static constexpr float FlyPhaseProgressEnd = 0.75f;

WidgetFlyResolveAnimationBase::Report WidgetFlyResolveAnimationBase::ReportTo(FeatureWidgetViewBase& view,
                                                                              const FeatureWidgetResolveContext& context) {
    return [&](float part) {
        if (context.onResolveProgress01) context.onResolveProgress01(view, std::clamp(part, 0.0f, 1.0f));
    };
}

Task<> WidgetFlyResolveAnimationBase::PassAsync(float seconds, float from, float to, const Report& report) {
    co_await m_tweens
        .Run(Owner(), from, to, seconds,
             [&report](float part) {
                 if (report) report(part);
             })
        .Eased(Engine::Ease::Linear)
        .Ended();
}

Task<> WidgetFlyResolveAnimationBase::FlyTokensAsync(FeatureWidgetViewBase& view, const FeatureWidgetResolveContext& context,
                                                     int32_t count, Report report, std::function<void()> onAppeared) {
    const float unit = context.tokensRoot->WorldMatrix().MeanScale();
    const Vector2 target = view.MainFlowTarget().WorldPosition();
    const Vector2 centre = target + spawnOffsetFromTarget * unit;
    const auto any = [this](float from, float to) {
        return std::uniform_real_distribution(from, std::max(from, to))(m_random);
    };

    std::vector<Engine::Handle<Object>> tokens;
    const Engine::DisposableAction clear([&tokens] {
        for (const auto& token : tokens) {
            if (token) token->Destroy();
        }
    });
    for (int32_t i = 0; i < std::min(std::max(1, count), maxVisualTokens); ++i) {
        Object& token = m_templates.Create(flyLabelPrefab, *context.tokensRoot);
        tokens.emplace_back(token);
        token.SetActive(true);
        token.SetWorldPosition(centre);
        token.SetScale(any(minTokenScale, maxTokenScale));
        if (onAppeared) onAppeared();
        const float angle = any(0, 2 * std::numbers::pi_v<float>);
        const Vector2 place = centre + Vector2{std::cos(angle), std::sin(angle)} * (spawnSpreadRadius * unit);
        m_tweens.To(Engine::WorldPositionOf(token), place, scatterDuration).Eased(Engine::Ease::OutQuad);
    }
    co_await PassAsync(scatterDuration, 0, ScatterPhaseProgressEnd, report);
    co_await PassAsync(appearPause, ScatterPhaseProgressEnd, PausePhaseProgressEnd, report);
    for (size_t i = 0; i < tokens.size(); ++i) {
        if (!tokens[i]) continue;
        const float delay = i % 2 == 0 ? 0 : std::min(everySecondTokenStartDelay, flyDuration);
        const float arc = (arcUp + any(-randomArcOffset, randomArcOffset)) * unit;
        Engine::Fly(m_tweens, *tokens[i], tokens[i]->WorldPosition(), target, flyDuration - delay, arc).Delayed(delay);
    }
    co_await PassAsync(flyDuration, PausePhaseProgressEnd, FlyPhaseProgressEnd, report);
}

Task<> WidgetFlyResolveAnimationBase::UpdateProgressAsync(FeatureWidgetViewBase& view, float from, float to,
                                                          const Report& report) {
    if (from != to) {
        co_await PassAsync(progressFillDuration, 0, 1, [&](float part) {
            view.SetProgress(std::lerp(from, to, part));
            report(std::lerp(FlyPhaseProgressEnd, 1.0f, part));
        });
    }
    view.SetProgress(to);
    report(1);
}

static constexpr double FullPigHideBubbleDelay = 0.35;

Task<> WinStreakKeysWidgetResolveAnimation::ResolveAsync(FeatureWidgetViewBase& view, const std::any& payload,
                                                         const FeatureWidgetResolveContext& context) {
    if (flyLabelPrefab.empty() || !context.tokensRoot) co_return;
    const auto keys = std::any_cast<WinStreakKeysPayload>(payload);
    const auto report = ReportTo(view, context);
    co_await FlyTokensAsync(view, context, keys.keysCount, report,
                            [this] { Audio::PlayClip(World(), AudioClipType::KeysAppear); });
    view.PlayBounceAnimation();
    if (fxParticle) fxParticle->Play();
    if (context.onTokenFinished) context.onTokenFinished(view);
    Audio::PlayClip(World(), AudioClipType::KeysDropped);
    co_await UpdateProgressAsync(view, std::clamp(keys.fromProgress, 0.0f, 1.0f), std::clamp(keys.toProgress, 0.0f, 1.0f),
                                 report);
}

Task<> DiggingTokensWidgetResolveAnimation::ResolveAsync(FeatureWidgetViewBase& view, const std::any& payload,
                                                         const FeatureWidgetResolveContext& context) {
    if (flyLabelPrefab.empty() || !context.tokensRoot) co_return;
    co_await FlyTokensAsync(view, context, std::any_cast<WinStreakKeysPayload>(payload).keysCount);
    view.PlayBounceAnimation();
    if (fxParticle) fxParticle->Play();
    if (context.onTokenFinished) context.onTokenFinished(view);
}

// A bar that is not empty shows at least this much, so that it is visible.
static constexpr float MinProgressThreshold = 0.13f;
static float GetVisualProgress(float progress) {
    return progress <= 0 ? 0 : std::clamp(progress, MinProgressThreshold, 1.0f);
}
// The bar does not shrink to a value between 0 and the threshold. It keeps its length instead.
static float GetTargetVisualProgress(float from, float to) {
    return GetVisualProgress(to > 0 && to < MinProgressThreshold ? std::max(from, to) : to);
}

Engine::DisposableAction PiggyBankCoinsWidgetResolveAnimation::ShowFullText() {
    Object* bubble = Owner().Find("Bubble");
    if (!bubble) return {};
    Audio::PlayClip(World(), AudioClipType::FullPiggyBankClip);
    bubble->SetActive(true);
    if (auto* animator = bubble->Get<Engine::Animator>()) animator->Play("PiggyFull_bubble");
    return Engine::DisposableAction([shown = Engine::Handle(*bubble)] {
        if (shown) shown->SetActive(false);
    });
}

Task<> PiggyBankCoinsWidgetResolveAnimation::ResolveAsync(FeatureWidgetViewBase& view, const std::any& payload,
                                                          const FeatureWidgetResolveContext& context) {
    if (flyLabelPrefab.empty() || !context.tokensRoot) co_return;
    const auto* given = std::any_cast<PiggyBankCoinsPayload>(&payload);
    const PiggyBankCoinsPayload coins = given ? *given : PiggyBankCoinsPayload();
    const auto report = ReportTo(view, context);
    co_await FlyTokensAsync(view, context, 1, report, [this] { Audio::PlayClip(World(), AudioClipType::KeysAppear); });
    if (context.onTokenFinished) context.onTokenFinished(view);
    Audio::PlayClip(World(), AudioClipType::CoinsWinScreenClip);
    const auto bubble = coins.isFull ? ShowFullText() : Engine::DisposableAction();
    const Object* icon = Owner().Find("Icon");
    auto* pig = icon ? icon->Get<Engine::Animator>() : nullptr;
    auto pleased = pig ? pig->PlayToEnd(coins.isFull ? "PiggyFull_main" : "PiggyReward_main") : Task<bool>();
    co_await UpdateProgressAsync(view, GetVisualProgress(coins.fromProgress),
                                 GetTargetVisualProgress(coins.fromProgress, coins.toProgress), report);
    if (pig) co_await pleased;
    if (coins.isFull) co_await World().Frame().Seconds(FullPigHideBubbleDelay);
}

}
