/*
 * Scatters a received reward's image into tokens, sends them to a target and then consumes the
 * item. Both variants choose a parent, take the start and target positions, build a batch request
 * with `Request`, add their callbacks and wait for the batch. The main-flow variant takes its
 * tokens from a pool and announces early that the next reward may start. The other creates each
 * token from a template and accepts overrides that must be set before `ResolveAsync` is called.
 */
#include "Game/Services/Interface/Ui/Flights/ScatterFlyToTargetResolve.h"

#include "Engine/Events/DisposableAction.h"
#include "Engine/Interface/Image.h"
#include "Engine/Movement/Properties.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::Services::Ui {

using namespace Windows;
using Engine::Object;
using Engine::Task;
using Engine::TimeKind;
using Engine::Vector2;
using RewardType = Game::Services::Rewards::RewardType;

RECORD_MEMBERS(ScatterFlyToTargetResolveBase, "ScatterFlyToTargetResolve", targetKey, tokenPrefab, tokensParent, minTokens,
               maxTokens, minTokenScale, maxTokenScale, scatterRadius, arc, scatterDuration, spawnDelay, flyDelay,
               flyDuration, useUnscaledTime, hideSourceOnStart, sourceCanvasGroup, sourceFadeDuration)

Object& ScatterFlyToTargetResolveBase::ParentOfTokens(Object* tokensRoot, Engine::Area& item) const {
    // A configured parent wins over the root from the context. The last fallback requires that the
    // item's object has a parent.
    if (tokensParent) return *tokensParent;
    return tokensRoot ? *tokensRoot : *item.Owner().Parent();
}

void ScatterFlyToTargetResolveBase::FadeOutSource(Engine::CanvasGroup* group, Object& root) {
    // The group found first is stored in the field, so later calls fade the same one. Without a
    // group there is nothing to fade, and the root is switched off at once.
    if (!sourceCanvasGroup) sourceCanvasGroup = Engine::Reference(group);
    if (!sourceCanvasGroup) return root.SetActive(false);
    auto fade = m_tweens.To(MemberOf(*sourceCanvasGroup, &Engine::CanvasGroup::alpha), 0, sourceFadeDuration);
    if (useUnscaledTime) fade.Unscaled();
}

// Both limits can occur. The distribution requires an ordered range, so a maximum below the
// minimum counts as the minimum: 10 and 5 always give 10.
int32_t ScatterFlyToTargetResolveBase::RandomCount() {
    return std::uniform_int_distribution(minTokens, std::max(minTokens, maxTokens))(m_random);
}

float ScatterFlyToTargetResolveBase::RandomScale() {
    return std::uniform_real_distribution(minTokenScale, std::max(minTokenScale, maxTokenScale))(m_random);
}

ScatterFlyBatchRequest ScatterFlyToTargetResolveBase::Request(int32_t count, Vector2 from, Vector2 to,
                                                              const Object& parent) const {
    // Lengths are configured in the parent's units, but the request takes world units. With a mean
    // scale of 0.5, a radius of 300 becomes 150.
    const float unit = parent.WorldMatrix().MeanScale();
    // Near the left edge of the screen, where x is 0, the path bends less, so that the tokens stay visible.
    constexpr float HalfToken = 50;
    const float middle = (from.x + to.x) / 2;
    // The second value is a lower limit and is at most 0, so bends to the right are unaffected.
    // With unit 1 and middle 100 the limit is -50, so a configured -200 becomes -50.
    const float arcWidth = std::max(arc.x * unit, std::min(0.0f, HalfToken * unit - middle));
    return {.count = count,
            .startWorldPosition = from,
            .targetWorldPosition = to,
            .scatterRadius = scatterRadius * unit,
            .motion = {.timing = {scatterDuration, flyDelay, flyDuration, useUnscaledTime},
                       .useArcPath = arc != Vector2{},
                       .arcWidth = arcWidth,
                       .arcHeight = arc.y * unit},
            .spawnDelay = spawnDelay};
}

Task<> MainFlow::ScatterFlyToTargetResolve::ResolveAsync(IMainRewardItemView& item,
                                                         const MainFlowRewardResolveContext& context) {
    // All copies of this function share one flag through the pointer. Whichever of the timer and
    // the end of the flight comes first tells the caller, and the other call does nothing.
    const auto allowNext = [&item, isAllowed = std::make_shared<bool>(false), tell = context.onAllowNextResolve] {
        if (!std::exchange(*isAllowed, true) && tell) tell(item);
    };
    // Even without tokens, the next reward must be allowed and the item consumed, as after a
    // flight.
    if (tokenPrefab.empty()) {
        allowNext();
        item.Consume();
        co_return;
    }
    Object& parent = ParentOfTokens(context.tokensRoot, item.RectTransform());
    m_pool.emplace(m_templates, tokenPrefab, parent, static_cast<size_t>(2 * maxTokens));
    const Vector2 from = item.RectTransform().Owner().WorldPosition();
    const Vector2 to =
        context.getTargetWorld ? context.getTargetWorld(static_cast<MainFlowRewardTargetId>(targetKey)) : from;
    if (hideSourceOnStart) FadeOutSource(item.CanvasGroup(), item.Root());

    // The next reward starts after 80% of the flight time of this reward's last token.
    constexpr float AllowNextResolveFlyCompletionFactor = 0.8f;
    const int32_t count = RandomCount();
    // With the default times and 11 tokens this is 1 + 0.01 * 10 + 5 + 0.8 * 0.8 = 6.74 seconds.
    const double delay = scatterDuration + std::max(0.0f, spawnDelay) * static_cast<float>(std::max(0, count - 1)) +
                         flyDelay + AllowNextResolveFlyCompletionFactor * flyDuration;
    const auto next =
        AllowNextAfterAsync(m_frame, delay, useUnscaledTime ? TimeKind::Unscaled : TimeKind::Scaled, allowNext);

    auto request = Request(count, from, to, parent);
    request.acquire = [this](int32_t) {
        auto token = m_pool->Acquire();
        token.token->SetScale(RandomScale());
        return token;
    };
    request.onArrived = [&](int32_t token) {
        if (context.onTokenArrived) context.onTokenArrived(item, token, count);
    };
    // The callbacks refer to local variables and parameters of this coroutine, so it has to wait
    // here until the batch is done.
    co_await m_batch.RunAsync(std::move(request));
    m_pool->Dispose();
    allowNext();
    item.Consume();
}

// The function is taken by value because a coroutine keeps its own copy of such parameters while
// it is suspended.
Task<> MainFlow::ScatterFlyToTargetResolve::AllowNextAfterAsync(Engine::Frame& frame, double seconds, TimeKind time,
                                                                std::function<void()> allowNext) {
    if (seconds > 0) co_await frame.Seconds(seconds, {}, time);
    allowNext();
}

// Coins ignore the amount. Other types show one token per unit up to `maxTokens`, so 3 gives 3 and
// 50 gives 20 by default.
int32_t Rewards::ScatterFlyToTargetResolve::GetRewardCount(const IRewardItemView& item) {
    if (item.Type() == RewardType::InfiniteLives) return 1;
    return item.Type() == RewardType::Coins ? RandomCount() : std::min(item.Amount(), maxTokens);
}

ScatterFlyToTargetInstanceDto Rewards::ScatterFlyToTargetResolve::CreateToken(const Tokens& tokens, Object& parent) {
    Object& token = m_templates.Create(tokens.prefab, parent);
    token.SetActive(true);
    if (!tokens.sprite.empty()) {
        if (auto* picture = token.GetInChildren<Engine::Image>()) picture->SetSprite(tokens.sprite);
    }
    // Multiplies the scale the new object already has, whereas the main-flow variant replaces it.
    token.SetScale(token.Scale() * (RandomScale() * tokens.scale));
    return {token, {}};
}

Task<> Rewards::ScatterFlyToTargetResolve::ResolveAsync(IRewardItemView& item, const RewardResolveContext& context) {
    // Takes the overrides and resets them before the first wait. They apply to one flight, and
    // values set during it are kept for the next.
    Tokens tokens = std::exchange(m_nextFlight, {});
    const bool isOverridden = !tokens.prefab.empty();
    if (!isOverridden) tokens.prefab = tokenPrefab;
    if (tokens.prefab.empty()) {
        item.Consume();
        co_return;
    }
    Object& parent = ParentOfTokens(context.tokensRoot, item.RectTransform());
    // Coins stay visible for a moment before they fly, unless `SetTokenPrefab` has replaced their tokens.
    if (targetKey == RewardTargetId::CoinsCounter && !isOverridden) co_await m_frame.Seconds(scatterDuration);
    if (hideSourceOnStart) FadeOutSource(item.CanvasGroup(), item.Root());

    // Read after the pause, so that the tokens start where the item is now.
    const Vector2 from = item.RectTransform().Owner().WorldPosition();
    const int32_t count = GetRewardCount(item);
    auto request = Request(count, from, context.getTargetWorld ? context.getTargetWorld(targetKey) : from, parent);
    request.acquire = [&](int32_t) { return CreateToken(tokens, parent); };
    request.onSpawned = [&](int32_t) {
        if (context.onTokenSpawned) context.onTokenSpawned(item);
    };
    request.onArrived = [&](int32_t token) {
        if (context.onTokenArrived) context.onTokenArrived(item, token, count);
    };
    co_await m_batch.RunAsync(std::move(request));
    item.Consume();
}

}
