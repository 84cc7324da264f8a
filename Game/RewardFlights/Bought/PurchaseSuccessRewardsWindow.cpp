#include "Game/RewardFlights/Bought/PurchaseSuccessRewardsWindow.h"

#include "Engine/Frame/Frame.h"
#include "Game/TopBar/HoodStarsCounter.h"
#include "Modules/Logging/ILogger.h"

namespace Game::RewardFlights::Bought {

void PurchaseSuccessRewardsWindowView::PreInitialize() {
    TapPressed.Block();
    SetTapHintVisible(false);
}

void PurchaseSuccessRewardsWindowView::SetTitle(const std::string& title) {
    if (!title.empty()) m_title->SetText(title);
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
        // The animation of a reward is cancelled if the reward is destroyed. The window must still close.
    }
    // Closing the window cancels this task. A task that is started with Run continues, and can complete `awaiter`.
    Run(haveLanded ? CloseInternal() : CloseWithoutFlightAsync());
}

Task<bool> PurchaseSuccessRewardsPresenter::PlayAsync() {
    auto& frame = Get<Engine::Frame>();
    auto& payload = Payload();
    View().SetDim(false);
    View().SetTapHintVisible(payload.waitForTapBeforeFly);
    View().SetTitle(payload.title);

    const auto held = Get<TopBar::DisplayedStars>().HoldNew();
    auto& show = Get<RewardsShow>();
    const auto items = co_await show.PrepareAsync(View(), payload.rewards, payload.rewardVariantId);
    if (items.empty()) co_return false;

    co_await frame.Seconds(AnimationsDelay);
    co_await View().PlayAppearAsync();
    co_await WaitForTapOrDelayAsync();

    co_await show.FlyAsync(View(), items, payload.flyStaggerSec);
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
