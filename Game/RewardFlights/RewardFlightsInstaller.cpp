#include "Game/RewardFlights/RewardFlightsInstaller.h"

#include "Game/RewardFlights/Bought/RewardsInstaller.h"
#include "Game/RewardFlights/Home/RewardItemFactory.h"
#include "Game/RewardFlights/Home/RewardResolveContextBuilder.h"

namespace Game::RewardFlights {

static void InstallHome(Engine::Container& container) {
    using namespace Home;
    Register<RewardItemFactory>(container);
    Register<CoinsCallbackProcess, IRewardAnimationCallbackProcess>(container);
    Register<InfiniteLivesCallbackProcess, IRewardAnimationCallbackProcess>(container);
    Register<StarsCallbackProcess, IRewardAnimationCallbackProcess>(container);
    Register<NoOpRewardAnimationCallbackProcess>(container);
    container.Single<RewardAnimationCallbackProcessProvider>([](Engine::Container& c) {
        return std::make_unique<RewardAnimationCallbackProcessProvider>(c.All<IRewardAnimationCallbackProcess>(),
                                                                        c.Get<NoOpRewardAnimationCallbackProcess>());
    });
}

void InstallRewardFlights(Engine::Container& container) {
    InstallHome(container);
    Bought::InstallRewards(container);
}

}
