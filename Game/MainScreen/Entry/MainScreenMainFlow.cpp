#include "Game/MainScreen/Entry/MainScreenMainFlow.h"

#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/MainScreen/Rewards/MainRewardsQueuePlayer.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/LiveOps/ICascadeEventService.h"
#include "Game/Services/Interface/LiveOps/ICascadeEventsProgressBar.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::MainScreen {

using namespace Services::RewardsBuffer;

static std::vector<RewardEntry> FromEvents(std::vector<RewardEntry> rewards) {
    std::erase_if(rewards, [](const RewardEntry& reward) {
        return (static_cast<int32_t>(reward.origin) & static_cast<int32_t>(RewardOrigin::Events)) == 0;
    });
    return rewards;
}

Task<> MainScreenMainFlow::PlayAsync(std::vector<RewardEntry> rewards, MainWindowView& view) {
    auto& steps = Get<FlowSteps>();
    const auto coins = CombineToOrigin(GetRewardsWithType(rewards, RewardType::Coins), RewardOrigin::Common);
    co_await steps.RunAsync("Rewards flow", [&] { return Get<MainRewardsQueuePlayer>().PlayAsync(coins, view); });
    co_await steps.RunAsync("Cascade flow", [&] { return TryRunCascadeStepAsync(view); });
    co_await steps.RunAsync("Widgets flow", [&] {
        return Get<Services::Widgets::MainWidgetsOrchestrator>().PlayAsync(FromEvents(rewards), view.TokensRoot());
    });
}

Task<> MainScreenMainFlow::SkipAsync(const MainWindowView& view) {
    if (!HasCascadeRewards(view)) co_return;
    const bool hasExpired = Get<Board::ICascadeEventStatus>().GetActiveEventContext().hasExpiredEvent;
    Get<Services::LiveOps::ICascadeEventsProgressBar>().SkipAnimations();
    if (hasExpired) co_await BeginNextCascadeEventAsync();
}

bool MainScreenMainFlow::HasCascadeRewards(const MainWindowView& view) const {
    const auto* status = Services().Try<Board::ICascadeEventStatus>();
    return status && view.HasCascadeEventsBar() && status->GetActiveEventContext().hasUnClaimedTokens;
}

Task<> MainScreenMainFlow::TryRunCascadeStepAsync(const MainWindowView& view) {
    if (!HasCascadeRewards(view)) co_return;
    const bool hasExpired = Get<Board::ICascadeEventStatus>().GetActiveEventContext().hasExpiredEvent;
    co_await Get<Services::LiveOps::ICascadeEventsProgressBar>().TriggerBarAnimationsIfNeeded();
    if (hasExpired) co_await BeginNextCascadeEventAsync();
}

Task<> MainScreenMainFlow::BeginNextCascadeEventAsync() {
    TaskSource<> rewardsApplied;
    rewardsApplied.SetValue();
    co_await Get<Services::LiveOps::ICascadeEventService>().TryScheduleNextEventOnCurrentEventEndWithRewards(
        rewardsApplied, [&layers = Get<Velmora::Layers::LayerCommunicatorService>()] {
            layers.Send(Services::LayerCommunication::CascadeEventBarUpdateEvent{});
        });
}

}
