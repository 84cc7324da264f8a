#include "Game/Winning/MovesToCoins/MovesToCoinsAnimationView.h"

#include <algorithm>
#include <cmath>

#include "Engine/Frame/Frame.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/ParticleImage.h"
#include "Engine/Movement/Properties.h"
#include "Engine/Objects/World.h"
#include "Engine/Tasks/Together.h"

namespace Game::Winning {

using Engine::Area;
using Engine::Object;
using Engine::Task;
using Engine::Vector2;

RECORD_MEMBERS(MovesToCoinsAnimationView, "MovesToCoinsAnimation", stage, intro, skip, movesLeftText, start, coinsParent,
               archHeight, startCoinScale, endCoinScale, coinFlyTime, textFlyTime, costTextDistance, textEndHeight,
               coinAddEffectLifetime, smallCoinsCountSpeedMultiplier, speedCurve, maxSpawnCoinDelay, maxSpawnedCoins, ease)

static constexpr float TotalSpawnDuration = 3;
static constexpr int32_t MovesCountForSlowCoins = 3;
static constexpr float MinSpeedMultiplier = 0.05f;
static constexpr float MinFlyDuration = 0.05f;

void MovesToCoinsAnimationView::OnAwake() {
    m_skipped = skip->clicked.Subscribe([this] { SkipPressed.Fire(); });
}

Task<> MovesToCoinsAnimationView::StartCoinsForMovesAnimation(Services::Windows::CoinsForMoves coins,
                                                              Engine::CancellationToken token) {
    auto* counter = dynamic_cast<Game::TopBar::HoodCoinsCounterView*>(coins.coinsCounter);
    if (!counter || coins.moves < 1) co_return;
    m_counter = counter;
    m_run.emplace(World().Frame().Errors());
    auto flight = m_run->Join(FlyAllAsync(std::move(coins), std::move(token)));
    co_await std::move(flight);
}

Task<> MovesToCoinsAnimationView::FlyAllAsync(Services::Windows::CoinsForMoves coins, Engine::CancellationToken token) {
    movesLeftText->SetText(std::to_string(coins.moves));
    auto& group = *stage->Get<Engine::CanvasGroup>();
    m_tweens.Kill(*stage);
    group.alpha = 1;
    group.blocksTouches = true;
    stage->SetActive(true);
    co_await intro->PlayToEnd("come", token);
    if (static_cast<Engine::Lifetime&>(*this).HasEnded()) throw Engine::Cancelled{};

    const auto plan = MovesToCoinsPlan::Build(coins.startCoins, coins.moves, coins.coinsPerMove, maxSpawnedCoins);
    const float delay = std::min(TotalSpawnDuration / static_cast<float>(plan.size()), maxSpawnCoinDelay);
    if (m_counter) m_counter->StartCoinAnimation();
    std::vector<Task<>> flights;
    for (const MovesToCoinsStep& step : plan) {
        token.ThrowIfCancelled();
        if (!m_counter) co_return;
        movesLeftText->SetText(std::to_string(step.movesLeft));
        intro->Play("tick");
        // If the app is paused, all coins are added to the balance at once. The number on the counter must not go down
        // after that.
        if (step.displayValue > m_counter->Value()) m_counter->SetValue(step.displayValue, false);
        const Vector2 target = m_counter->IncrementAnimationTarget().WorldPosition();
        flights.push_back(FlyCoinAsync(target, step, coins.onCoinLanded, token));
        if (coins.vibrate) coins.vibrate();
        if (delay >= 0.001f) co_await World().Frame().Seconds(delay, token);
    }
    co_await Engine::AllOf(std::move(flights));
}

void MovesToCoinsAnimationView::StopAnimation() {
    if (m_counter) {
        m_counter->SetAddCoinsActive(false);
        m_counter->StopCoinAnimation();
    }
    m_run.reset();
    // The objects are already destroyed if the game is closed during the animation.
    if (!stage) return;
    // The win screen fades in above the stage. If the stage disappeared at once, the player would see the empty table
    // for a moment.
    constexpr float FadeDuration = 0.3f;
    auto& group = *stage->Get<Engine::CanvasGroup>();
    group.blocksTouches = false;
    m_tweens.To(Engine::MemberOf(group, &Engine::CanvasGroup::alpha), 0, FadeDuration).OnComplete([this] {
        if (stage) stage->SetActive(false);
    });
}

float MovesToCoinsAnimationView::GetSpeedMultiplier(int32_t index, int32_t count) const {
    if (count <= MovesCountForSlowCoins || speedCurve.IsEmpty()) {
        return std::max(smallCoinsCountSpeedMultiplier, MinSpeedMultiplier);
    }
    const float speed = speedCurve.At(static_cast<float>(index) / static_cast<float>(count - 1));
    return std::isnan(speed) ? MinSpeedMultiplier : std::max(speed, MinSpeedMultiplier);
}

Engine::DisposableAction MovesToCoinsAnimationView::Lend(Engine::ViewPool<Area>& pool, Area& view) {
    view.LayOut();  // otherwise, the first layout would move the view after its flight has begun
    return Engine::DisposableAction([this, &pool, lent = Engine::Handle<Area>(view)] {
        if (!lent) return;
        m_tweens.Kill(lent->Owner());
        pool.ResetView(*lent);
    });
}

Task<> MovesToCoinsAnimationView::FlyCoinAsync(Vector2 target, MovesToCoinsStep step, std::function<void()> onLanded,
                                               Engine::CancellationToken token) {
    Area& view = m_coins.PrepareView(*coinsParent);
    const auto lent = Lend(m_coins, view);
    Object& coin = view.Owner();
    coin.SetSiblingIndex(0);  // earlier coins are drawn above later ones
    coin.SetWorldPosition(target);
    const Vector2 to = coin.Position().Flat();
    coin.SetWorldPosition(start->WorldPosition());
    const Vector2 from = coin.Position().Flat();
    coin.SetScale(startCoinScale);

    const float speed = GetSpeedMultiplier(step.index, step.count);
    const float seconds = std::max(coinFlyTime * speed, MinFlyDuration);
    m_run->Run(FlyCostTextAsync(step.addedValue, std::max(textFlyTime * speed, MinFlyDuration)));
    m_tweens.To(Engine::ScaleOf(coin), {endCoinScale, endCoinScale, endCoinScale}, seconds)
        .Eased(Engine::Movement::Ease::OutSine);
    const Vector2 above{from.x, from.y + archHeight};
    const auto ending =
        co_await m_tweens.Along(Engine::PositionOf(coin), {Engine::Vector3(above, 0), Engine::Vector3(to, 0)}, seconds)
            .Eased(Engine::Movement::Ease::InOutSine)
            .Ended(token);
    if (ending != Engine::Ending::Completed) co_return;
    if (m_counter) m_counter->SetAddCoinsActive(true);
    m_run->Run(PlayAddEffectAsync(target));
    if (onLanded) onLanded();
}

Task<> MovesToCoinsAnimationView::FlyCostTextAsync(int32_t value, float seconds) {
    Area& view = m_texts.PrepareView(*coinsParent);
    const auto lent = Lend(m_texts, view);
    Object& text = view.Owner();
    text.SetWorldPosition(start->WorldPosition());
    const Vector2 from = text.Position().Flat() + Vector2{costTextDistance, 0};
    text.SetPosition(from);
    text.GetInChildren<Engine::Label>()->SetText("+" + std::to_string(value));
    auto& group = *text.Get<Engine::CanvasGroup>();
    group.alpha = 1;
    m_tweens.To(Engine::MemberOf(group, &Engine::CanvasGroup::alpha), 0, seconds).Eased(Engine::Movement::Ease::InQuad);
    co_await m_tweens.To(Engine::PositionOf(text), {from.x, from.y + textEndHeight, 0}, seconds).Eased(ease).Ended();
}

Task<> MovesToCoinsAnimationView::PlayAddEffectAsync(Vector2 place) {
    Area& view = m_effects.PrepareView(*coinsParent);
    const auto lent = Lend(m_effects, view);
    view.Owner().SetWorldPosition(place);
    co_await World().Frame().Seconds(coinAddEffectLifetime);
}

}
