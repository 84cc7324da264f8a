#include "Game/RewardFlights/Bought/RewardsCompleteFlow.h"

#include <algorithm>

#include "Game/RewardFlights/Bought/PurchaseSuccessRewardsWindow.h"
#include "Game/RewardFlights/Bought/RewardConvertor.h"
#include "Game/RewardFlights/Landing.h"

namespace Game::RewardFlights::Bought {

using Services::Rewards::GameRewardEntry;

RewardsCompleteFlow::RewardsCompleteFlow(Engine::Container& services) : ServiceUser(services), m_showing(Services()) {}

Task<> RewardsCompleteFlow::ShowAsync(std::string productId) {
    auto rewards = Get<RewardConvertor>().GetRewards(productId);
    return ShowAsync(std::move(productId), std::move(rewards));
}

Task<> RewardsCompleteFlow::ShowAsync(std::string productId, std::vector<GameRewardEntry> rewards) {
    if (!IsOpened() && std::ranges::none_of(rewards, IsDisplayable)) {
        Get<Velmora::Logging::IGlobalLogger>().Warning(
            "IAP | {0} | No displayable rewards for productId '{1}', skipping the rewards screen", "RewardsCompleteFlow",
            productId);
        CreditAll(Services());
    } else if (!IsOpened()) {
        m_showing.Run(OpenAsync(std::move(rewards)));
    }
    return WaitForCloseAsync();
}

Task<> RewardsCompleteFlow::WaitForCloseAsync() {
    if (const auto closed = m_closed) co_await closed->Wait();
}

Task<> RewardsCompleteFlow::OpenAsync(std::vector<GameRewardEntry> rewards) {
    m_closed.emplace();
    const Engine::DisposableAction close([this] {
        CreditAll(Services());
        auto closed = std::exchange(m_closed, {});
        closed->SetValue();
    });
    // Completed when the window has closed, or at once if the window cannot open.
    TaskSource<bool> seen;
    co_await Get<Velmora::Windows::StateWindows>().ShowAsync(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::RewardsScreen),
        PurchaseSuccessRewardsPayload{
            .rewards = std::move(rewards), .awaiter = seen, .appearStaggerSec = 0.06f, .flyStaggerSec = 0.1f});
    co_await seen.Wait();
}

}
