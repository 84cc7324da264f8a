#include "Game/Winning/WinScreenParts.h"

#include <random>

#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"
#include "Game/TopBar/HoodCoinsCounter.h"

namespace Game::Winning {

using Engine::Object;
using Engine::Task;
using Engine::Vector2;
using namespace Services::Ui;

RECORD_MEMBERS(WinScreenRewardView, "WinScreenReward", rewardText, bounce)
RECORD_MEMBERS(GeneralWinScreenRewardsContainer, "GeneralWinScreenRewardsContainer", gridLayout, rewards,
               rewardsPerSingleRow, rewardsPerDoubleRow, smallRewardSpacing, bigRewardSpacing, bigSize, smallSize,
               wideScreenAspectRatioThreshold, wideRewardSpacing, wideRewardSize)
RECORD_MEMBERS(ShopWinScreenCoinsAnimator, "ShopWinScreenCoinsAnimator", startPosition, coinsParent, coinTemplate,
               coinAddEffect, coinAmountEffect, coinAddEffectLifetime, scatterRadius, scatterDuration, minCoinScale,
               maxCoinScale, minCoinRandomRange, maxCoinRandomRange, spawnDelay, flyDuration, flyDelay, finalCoinScale,
               scaleDownDelay, scaleDownDuration, arcWidth, arcHeight, flyCurve)

void WinScreenRewardView::SetRewardValue(int32_t value) { rewardText->SetText("+" + std::to_string(value)); }

Task<> WinScreenRewardView::TryPlayRewardAnimation(int32_t startValue, int32_t endValue) {
    constexpr double RewardBounceDelay = 0.3;
    constexpr double RewardTextBounceDuration = 0.15;
    if (endValue < 1) co_return;
    auto& frame = World().Frame();
    co_await frame.Seconds(RewardBounceDelay);
    if (!IsAlive()) co_return;
    RewardTextBounce();
    for (double elapsed = 0; startValue != endValue && elapsed < RewardTextBounceDuration; elapsed += frame.Delta()) {
        SetRewardValue(startValue + static_cast<int32_t>((endValue - startValue) * elapsed / RewardTextBounceDuration));
        co_await frame.Next();
        if (!IsAlive()) co_return;
    }
    SetRewardValue(endValue);
}

void GeneralWinScreenRewardsContainer::SetUpView(int32_t count) {
    const Vector2 screen = m_interface.WindowSize();
    const bool isWide = screen.x / screen.y >= wideScreenAspectRatioThreshold;
    const bool isBig = count < rewardsPerSingleRow;
    const bool isSingleRow = isWide || count <= rewardsPerSingleRow || count == 5;
    auto& grid = *gridLayout;
    grid.constraint = isSingleRow && count > 0 ? GridConstraint::FixedColumnCount : GridConstraint::FixedRowCount;
    grid.constraintCount = !isSingleRow || count < 1 ? rewardsPerDoubleRow
                           : isWide                  ? count
                                                     : std::min(count, rewardsPerSingleRow);
    const float spacing = isWide ? wideRewardSpacing : isBig ? bigRewardSpacing : smallRewardSpacing;
    grid.spacing = {spacing, spacing};
    grid.useCenteredRowDistribution = true;
    grid.singleElementAlignment = SingleElementInRowAlignment::Middle;
    grid.overflowDirection = !isWide && count == 5 ? OverflowRowDirection::Above : OverflowRowDirection::Below;
    for (const auto& reward : rewards) reward->SetScale(isWide ? wideRewardSize : isBig ? bigSize : smallSize);
}

Task<> ShopWinScreenCoinsAnimator::SpawnAndMoveResources(Services::TopBar::HoodCounterView* counter,
                                                         std::function<void()> onCoinFlyFinished) {
    auto* coins = dynamic_cast<Game::TopBar::HoodCoinsCounterView*>(counter);
    if (!coins) co_return;
    const Engine::Handle<Game::TopBar::HoodCoinsCounterView> view = coins;
    coins->StartCoinAnimation();
    const Engine::DisposableAction rest([view] {
        if (!view) return;
        view->SetAddCoinsActive(false);
        view->StopCoinAnimation();
    });
    co_await FlyAsync(coins->IncrementAnimationTarget().WorldPosition(), [this, view, onCoinFlyFinished] {
        if (onCoinFlyFinished) onCoinFlyFinished();
        if (view) view->OnCoinLanded(m_count);
    });
}

Task<> ShopWinScreenCoinsAnimator::FlyAsync(Vector2 target, std::function<void()> onCoinFlyFinished,
                                            std::function<void()> onCoinAppeared) {
    m_run.emplace(World().Frame().Errors());
    auto flight = m_run->Join(RunAsync(target, std::move(onCoinFlyFinished), std::move(onCoinAppeared)));
    // Disabling this component cancels the flight. The caller then continues as if all coins had landed, unless this
    // component has been destroyed.
    co_await flight.Settled();
    if (static_cast<Engine::Lifetime&>(*this).HasEnded()) throw Engine::Cancelled{};
    if (const auto error = flight.Error()) std::rethrow_exception(error);
}

Task<> ShopWinScreenCoinsAnimator::RunAsync(Vector2 target, std::function<void()> onCoinFlyFinished,
                                            std::function<void()> onCoinAppeared) {
    static std::minstd_rand random{std::random_device{}()};
    if (!m_coinPool)
        m_coinPool.emplace(m_templates, coinTemplate, *coinsParent, 2 * static_cast<size_t>(maxCoinRandomRange));
    if (!m_batch) m_batch.emplace(m_tweens, World().Frame());
    const auto showAmount = [this](bool isShown) {
        if (coinAmountEffect) coinAmountEffect->SetActive(isShown);
    };
    showAmount(true);
    const Engine::DisposableAction hideAmount([showAmount] { showAmount(false); });

    const float unit = coinsParent->WorldMatrix().MeanScale();
    const float excess = std::max(0.0f, Owner().Scale().x - 1);
    m_count = std::uniform_int_distribution(minCoinRandomRange, maxCoinRandomRange - 1)(random);
    ScatterFlyBatchRequest flight{.count = m_count,
                                  .startWorldPosition = startPosition->WorldPosition(),
                                  .targetWorldPosition = target,
                                  .scatterRadius = scatterRadius * unit,
                                  .motion = {.timing = {scatterDuration, flyDelay, flyDuration},
                                             .ease = Engine::Movement::Ease::InOutSine,
                                             .curve = flyCurve,
                                             .useArcPath = true,
                                             .arcWidth = arcWidth * unit,
                                             .arcHeight = arcHeight * unit,
                                             .finalScale = finalCoinScale - excess,
                                             .scaleDownDelay = scaleDownDelay,
                                             .scaleDownDuration = scaleDownDuration},
                                  .spawnDelay = spawnDelay};
    flight.acquire = [this, excess](int32_t) {
        auto coin = m_coinPool->Acquire();
        coin.token->SetScale(std::uniform_real_distribution(minCoinScale, maxCoinScale)(random) - excess);
        return coin;
    };
    flight.onSpawned = [&onCoinAppeared](int32_t) {
        if (onCoinAppeared) onCoinAppeared();
    };
    flight.onArrived = [this, target, &onCoinFlyFinished](int32_t) {
        if (onCoinFlyFinished) onCoinFlyFinished();
        if (!coinAddEffect.empty()) m_run->Run(ShowLanding(target));
    };
    co_await m_batch->RunAsync(std::move(flight));
}

Task<> ShopWinScreenCoinsAnimator::ShowLanding(Vector2 place) {
    const Engine::Handle<Object> effect = m_templates.Create(coinAddEffect, *coinsParent);
    const Engine::DisposableAction destroy([effect] {
        if (effect) effect->Destroy();
    });
    effect->SetWorldPosition(place);
    co_await World().Frame().Seconds(coinAddEffectLifetime);
}

}
