#include "Game/LiveOps/Events/FlyRewards.h"

#include <algorithm>

#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::LiveOps::inline Events {

using Services::LayerCommunication::UpdateParticleStateEvent;

Task<> FlyRewardsAsync(Engine::Container& services, RewardFlights::Bought::IRewardsStage& stage,
                       std::vector<IRewardItemView*> items) {
    constexpr double CoinFxStartDelay = 0.25;
    constexpr float FlyStagger = 0.1f;
    const auto isCoins = [](const auto* item) { return item->Type() == Services::Rewards::RewardType::Coins; };
    const bool hasCoins = std::ranges::any_of(items, isCoins);
    const auto light = [&services](bool isOn) {
        services.Get<Velmora::Layers::LayerCommunicatorService>().Send(UpdateParticleStateEvent{isOn});
    };
    // If coins fly first, their counter lights up now. If they fly later, CoinsCallbackProcess lights it up then.
    if (hasCoins && isCoins(items.front())) light(true);
    const Engine::DisposableAction done([&] {
        if (hasCoins) light(false);
    });
    co_await services.Get<Engine::Frame>().Seconds(CoinFxStartDelay, {}, Engine::TimeKind::Unscaled);
    co_await services.Get<RewardFlights::Bought::RewardsShow>().FlyAsync(stage, std::move(items), FlyStagger);
}

}
