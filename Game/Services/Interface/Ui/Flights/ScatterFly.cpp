#include "Game/Services/Interface/Ui/Flights/ScatterFly.h"

#include <algorithm>

#include "Engine/Events/DisposableAction.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Movement/Properties.h"
#include "Engine/Tasks/Together.h"

namespace Game::Services::Ui {

using Engine::CancellationToken;
using Engine::Object;
using Engine::Task;
using Engine::TimeKind;
using Engine::Vector2;
using Engine::Movement::Ease;

RECORD_MEMBERS(ScatterFlyToTargetAnimationConfig, "Game.ScatterFlyToTargetAnimationConfig", minTokens, maxTokens,
               minTokenScale, maxTokenScale, scatterRadius, scatterDuration, spawnDelay, flyDelay, flyDuration,
               useUnscaledTime, easeAlternationModulo)

namespace {

// Returns the x and y of a random point inside the unit sphere. In two dimensions, these points are denser near the
// centre.
Vector2 RandomInsideUnitSphere(std::minstd_rand& random) {
    std::uniform_real_distribution<float> any(-1, 1);
    while (true) {
        const float x = any(random), y = any(random), z = any(random);
        if (x * x + y * y + z * z <= 1) return {x, y};
    }
}

TimeKind KindOf(const ScatterFlyTiming& timing) { return timing.useUnscaledTime ? TimeKind::Unscaled : TimeKind::Scaled; }

}

Task<> ScatterFlyTokenAnimator::ScatterAndFlyAsync(ScatterFlyToTargetInstanceDto instance, Vector2 scatterOffset,
                                                   Vector2 targetWorldPosition, ScatterFlyMotion motion,
                                                   std::function<void()> onArrive, CancellationToken token) {
    const Engine::DisposableAction giveBack([this, instance] {
        if (!instance.token) return;
        m_tweens.Kill(*instance.token);
        if (instance.release) {
            instance.release();
        } else {
            instance.token->Destroy();
        }
    });
    const auto goOn = [&] {
        token.ThrowIfCancelled();
        if (!instance.token) throw Engine::Cancelled{};
    };
    const TimeKind time = KindOf(motion.timing);
    const Vector2 start = instance.token->WorldPosition();
    for (float elapsed = 0; elapsed < motion.timing.scatterDuration;) {
        elapsed += static_cast<float>(m_frame.Delta(time));
        const float part = std::min(elapsed / motion.timing.scatterDuration, 1.0f);
        instance.token->SetWorldPosition(start + scatterOffset * part);
        co_await m_frame.Next(Engine::FramePhase::PostLateUpdate, token);
        goOn();
    }
    if (motion.timing.flyDelay >= 0.001f) co_await m_frame.Seconds(motion.timing.flyDelay, token, time);
    goOn();
    const auto shrink = ShrinkAsync(instance.token, motion);
    const auto ending = co_await Fly(*instance.token, targetWorldPosition, motion).Ended(token);
    goOn();
    if (ending == Engine::Ending::Completed && onArrive) onArrive();
}

Engine::Tween ScatterFlyTokenAnimator::Fly(Object& token, Vector2 target, const ScatterFlyMotion& motion) {
    const Vector2 middle = (token.WorldPosition() + target) * 0.5f + Vector2{motion.arcWidth, motion.arcHeight};
    const auto place = Engine::WorldPositionOf(token);
    auto flight = motion.useArcPath ? m_tweens.Along(place, {middle, target}, motion.timing.flyDuration)
                                    : m_tweens.To(place, target, motion.timing.flyDuration);
    if (motion.curve.IsEmpty()) {
        flight.Eased(motion.ease);
    } else {
        flight.Eased(motion.curve);
    }
    return motion.timing.useUnscaledTime ? flight.Unscaled() : flight;
}

Task<> ScatterFlyTokenAnimator::ShrinkAsync(Engine::Handle<Object> token, ScatterFlyMotion motion) {
    if (motion.scaleDownDuration <= 0) co_return;
    if (motion.scaleDownDelay >= 0.001f) co_await m_frame.Seconds(motion.scaleDownDelay, {}, KindOf(motion.timing));
    if (!token) co_return;
    const float scale = motion.finalScale;
    auto shrink =
        m_tweens.To(Engine::ScaleOf(*token), {scale, scale, scale}, motion.scaleDownDuration).Eased(Ease::InOutSine);
    if (motion.timing.useUnscaledTime) shrink.Unscaled();
}

Task<> ScatterFlyBatch::RunAsync(ScatterFlyBatchRequest request, CancellationToken token) {
    std::vector<Task<>> flights;
    for (int32_t i = 0; i < request.count; ++i) {
        token.ThrowIfCancelled();
        const auto instance = request.acquire(i);
        instance.token->SetWorldPosition(request.startWorldPosition);
        const Vector2 offset = RandomInsideUnitSphere(m_random) * request.scatterRadius;
        if (request.onSpawned) request.onSpawned(i);
        flights.push_back(m_animator.ScatterAndFlyAsync(
            instance, offset, request.targetWorldPosition,
            request.motion.WithEase(i % 2 == 0 ? Ease::InSine : Ease::OutSine),
            [&request, i] {
                if (request.onArrived) request.onArrived(i);
            },
            token));
        if (request.spawnDelay >= 0.001f) {
            co_await m_frame.Seconds(request.spawnDelay, token, KindOf(request.motion.timing));
        }
    }
    co_await Engine::AllOf(std::move(flights));
}

Task<> ScatterFlyToTargetAnimation::Play(ScatterFlyToTargetAnimationDto animation, TokensCount tokens,
                                         CancellationToken token) {
    const auto& config = animation.config;
    const int32_t least = std::min(config.minTokens, config.maxTokens);
    const int32_t count = tokens == TokensCount::Exact
                              ? animation.exactTokensCount
                              : std::uniform_int_distribution(least, std::max(least, config.maxTokens))(m_random);
    const ScatterFlyMotion motion{
        .timing = {config.scatterDuration, config.flyDelay, config.flyDuration, config.useUnscaledTime}};
    if (animation.onStarted) animation.onStarted();

    std::vector<Task<>> flights;
    for (int32_t i = 0; i < count; ++i) {
        const auto instance = animation.getAnimatingInstance();
        Object& object = *instance.token;
        object.SetWorldPosition(animation.startWorldPosition);
        object.SetScale(std::uniform_real_distribution(config.minTokenScale,
                                                       std::max(config.minTokenScale, config.maxTokenScale))(m_random));
        const float unit = object.Parent() ? object.Parent()->WorldMatrix().MeanScale() : 1;
        const Vector2 scattered =
            animation.startWorldPosition + RandomInsideUnitSphere(m_random) * (config.scatterRadius * unit);
        const bool beginsSlowly = i % std::max(1, config.easeAlternationModulo) == 0;
        flights.push_back(m_animator.ScatterAndFlyAsync(
            instance, Clamped(object, scattered) - animation.startWorldPosition, animation.targetWorldPosition,
            motion.WithEase(beginsSlowly ? Ease::InSine : Ease::OutSine),
            [&animation, i, count] {
                if (animation.onTokenArrived) animation.onTokenArrived(i, count);
            },
            token));
        if (animation.onTokenSpawned) animation.onTokenSpawned(i, count);
        if (config.spawnDelay >= 0.0005f) co_await m_frame.Seconds(config.spawnDelay, token, KindOf(motion.timing));
    }
    co_await Engine::AllOf(std::move(flights));
}

Vector2 ScatterFlyToTargetAnimation::Clamped(const Object& token, Vector2 position) const {
    const auto* area = token.Get<Engine::Area>();
    const Vector2 half = area ? area->WindowRect().Size() * 0.5f : Vector2{};
    const Vector2 window = m_windowSize();
    const auto clamp = [](float value, float margin, float length) {
        return value < margin ? margin : std::min(value, std::max(margin, length - margin));
    };
    return {clamp(position.x, half.x, window.x), clamp(position.y, half.y, window.y)};
}

ScatterFlyToTargetInstanceDto ScatterTokenPool::Acquire() {
    Engine::Area& token = m_views.PrepareView(*m_parent);
    std::erase_if(m_idle, [&](const auto& idle) { return !idle || idle.Get() == &token; });
    token.Owner().SetScale(1);
    return {token.Owner(), [this, handle = Engine::Handle(token)] {
                if (handle) Release(*handle);
            }};
}

void ScatterTokenPool::Release(Engine::Area& token) {
    m_views.ResetView(token);
    if (m_idle.size() < m_maxSize) {
        m_idle.emplace_back(token);
    } else {
        token.Owner().Destroy();
    }
}

void ScatterTokenPool::Dispose() {
    for (const auto& token : std::exchange(m_idle, {})) {
        if (token) token->Owner().Destroy();
    }
}

}
