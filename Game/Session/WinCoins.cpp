#include "Game/Session/WinCoins.h"

namespace Game::Session {

using namespace Services;
using Rewards::RewardType;
using RewardsBuffer::RewardOrigin;

WinCoinsContext WinCoinsContextProvider::Get() const {
    const auto& configs = ServiceUser::Get<Configuration::GameplayRemoteConfigs>();
    const auto& streak = configs.inGameStreakConfig;
    const int32_t stages = ServiceUser::Get<Levels::Progress::LevelSaveProgressService>().Data().streakStageCompleted;
    const int32_t level = ServiceUser::Get<Saves::UserDataService>().Data().userProgress.currentLevel + 1;
    WinCoinsContext coins{.coinsForLevelCollected = configs.softCurrencyConfig.levelReward,
                          .isInGameStreakAvailable = streak.enable && level >= streak.minLevel && stages > 0};
    if (!coins.isInGameStreakAvailable || streak.streakStages.empty()) return coins;
    // Whoever completes more stages than there are gets the last one again.
    for (size_t stage = 0; stage < static_cast<size_t>(stages); ++stage) {
        coins.inGameCoinsCollected += streak.streakStages[std::min(stage, streak.streakStages.size() - 1)].coins;
    }
    return coins;
}

void WinFlowRewardsCollectHandler::Collect() {
    const WinCoinsContext coins = Get<WinCoinsContextProvider>().Get();
    auto& rewards = Get<RewardsBuffer::RewardsBufferService>();
    rewards.Add(RewardType::Coins, coins.coinsForLevelCollected, RewardOrigin::Common);
    rewards.Add(RewardType::Coins, coins.inGameCoinsCollected, RewardOrigin::InGameStreak);

    auto& tracker = Get<Economy::RewardMultiplierCoinsTracker>();
    tracker.Reset();
    tracker.Track(coins.coinsForLevelCollected);
    const auto more =
        Get<Economy::LevelRewardMultiplierProvider>().GetRewardMultiplierResult(Economy::MultipliedLevel::JustPlayed);
    if (more.hasMultiplier) rewards.Add(RewardType::Coins, more.finalRewardCount, RewardOrigin::LevelRewardMultiplier);
}

}
