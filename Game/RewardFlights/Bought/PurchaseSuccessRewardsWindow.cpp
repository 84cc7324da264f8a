#include "Game/RewardFlights/Bought/PurchaseSuccessRewardsWindow.h"

#include "Engine/Objects/World.h"
#include "Game/RewardFlights/Bought/RewardAnimationCallbackProcesses.h"
#include "Game/RewardFlights/Bought/RewardItemFactory.h"
#include "Game/Services/TopBar/HoodService.h"

namespace Game::RewardFlights::Bought {

using Engine::Vector2;
using Services::TopBar::HoodCounterId;

RECORD_MEMBERS(RewardTargetAnchor, "RewardTargetAnchor", target)

void RewardTargetAnchor::Await() {
    if (auto* animator = Owner().Get<Animator>()) animator->SetFlag("Awaits", true);
}

void RewardTargetAnchor::Land() {
    if (auto* animator = Owner().Get<Animator>()) animator->Play("land");
}

void PurchaseSuccessRewardsWindowView::PreInitialize() {
    TapPressed.Block();
    SetTapHintVisible(false);
}

void PurchaseSuccessRewardsWindowView::SetTitle(const std::string& title) {
    if (!title.empty()) m_title->SetText(title);
}

Task<> PurchaseSuccessRewardsWindowView::PlayAppearAsync() { co_await m_appearing->PlayToEnd("appear"); }

RewardTargetAnchor* PurchaseSuccessRewardsWindowView::FindAnchor(RewardTargetId target) {
    RewardTargetAnchor* found = nullptr;
    Owner().ForEach<RewardTargetAnchor>([&](RewardTargetAnchor& anchor) {
        if (anchor.target == target) found = &anchor;
    });
    return found;
}

Vector2 PurchaseSuccessRewardsWindowView::GetTargetWorld(RewardTargetId target) {
    const auto* anchor = FindAnchor(target);
    return anchor ? anchor->Owner().WorldPosition() : Vector2{};
}

Task<> PurchaseSuccessRewardsWindowView::ResolveSequentialAsync(std::vector<IRewardItemView*> items, float stagger,
                                                                RewardResolveContext context) {
    OnRewardsPrepared(items, context);
    // Counters that were called for this go again, however it ends.
    const Engine::DisposableAction finished([&items, &context, life = Life()] {
        if (*life) OnRewardsFinished(items, context);
    });
    // Where there is no counter, the place itself answers.
    RewardResolveContext answered = context;
    RewardTargetAnchor* anchor = nullptr;
    answered.getTargetWorld = [&](RewardTargetId target) {
        anchor = FindAnchor(target);
        if (anchor) anchor->Await();
        return context.getTargetWorld(target);
    };
    answered.onTokenArrived = [&](IRewardItemView& item, int32_t tokenIndex, int32_t tokenCount) {
        if (anchor) anchor->Land();
        context.onTokenArrived(item, tokenIndex, tokenCount);
    };
    for (auto* item : items) {
        co_await item->ResolveAsync(answered);
        if (stagger > 0) co_await World().Frame().Seconds(stagger, {}, Engine::TimeKind::Unscaled);
    }
}

static constexpr double AnimationsDelay = 0.4;
static constexpr double FinishAnimationDelay = 0.15;

void PurchaseSuccessRewardsPresenter::Initialize() {
    RunWhileOpen([this] { return ShowAsync(); });
}

Task<> PurchaseSuccessRewardsPresenter::ShowAsync() {
    bool haveLanded = false;
    try {
        haveLanded = co_await PlayAsync();
    } catch (const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error("{0}", error.what());
    } catch (const Engine::Cancelled&) {
        // What flew has gone, and so does the screen.
    }
    // This work ends with the window; what closes it does not.
    Run(haveLanded ? CloseInternal() : CloseWithoutFlightAsync());
}

Task<bool> PurchaseSuccessRewardsPresenter::PlayAsync() {
    auto& frame = Get<Engine::Frame>();
    auto& payload = Payload();
    View().SetDim(false);
    View().SetTapHintVisible(payload.waitForTapBeforeFly);
    View().SetTitle(payload.title);

    std::vector<IRewardItemView*> items;
    for (const auto& reward : payload.rewards) {
        if (!IsDisplayable(reward)) continue;
        items.push_back(
            co_await Get<RewardItemFactory>().CreateAsync(reward, View().RewardsRoot(), payload.rewardVariantId));
    }
    if (items.empty()) co_return false;

    co_await frame.Seconds(AnimationsDelay);
    co_await View().PlayAppearAsync();
    co_await WaitForTapOrDelayAsync();

    RewardResolveContextBuilder builder;
    builder.WithView([this](RewardTargetId target) { return GetTargetWorld(target); }, &View().TokensRoot())
        .WithProvider(Get<RewardAnimationCallbackProcessProvider>());
    co_await View().ResolveSequentialAsync(items, payload.flyStaggerSec, builder.Build());
    co_await frame.Seconds(FinishAnimationDelay);
    co_return true;
}

Task<> PurchaseSuccessRewardsPresenter::WaitForTapOrDelayAsync() {
    if (!Payload().waitForTapBeforeFly) co_return co_await Get<Engine::Frame>().Seconds(AnimationsDelay);
    TaskSource<> tapped;
    const auto tap = View().TapPressed.Subscribe([tapped]() mutable { tapped.SetValue(); });
    View().TapPressed.Unblock();
    co_await tapped.Wait();
    Payload().tapAwaiter.SetValue();
    View().SetTapHintVisible(false);
}

Vector2 PurchaseSuccessRewardsPresenter::GetTargetWorld(RewardTargetId target) const {
    if (target == RewardTargetId::CoinsCounter || target == RewardTargetId::LivesCounter) {
        const auto id = target == RewardTargetId::CoinsCounter ? HoodCounterId::Coins : HoodCounterId::Lives;
        const auto* counter = Get<Services::TopBar::HoodService>().GetCounterView(id);
        if (counter) return counter->IncrementAnimationTarget().WorldPosition();
    }
    return View().GetTargetWorld(target);
}

Task<> PurchaseSuccessRewardsPresenter::CloseInternal() {
    auto awaiter = Payload().awaiter;
    co_await CloseAsync();
    awaiter.SetValue(true);
}

Task<> PurchaseSuccessRewardsPresenter::CloseWithoutFlightAsync() {
    auto awaiter = Payload().awaiter;
    co_await CloseAsync();
    awaiter.SetValue(false);
}

}
