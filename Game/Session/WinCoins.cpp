#include "Game/Session/WinCoins.h"

#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Interface/LiveOps/IPuzzleEventFeatureService.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"

namespace Game::Session {

using namespace Services;
using Rewards::RewardType;
using RewardsBuffer::RewardOrigin;

WinCoinsContext WinCoinsContextProvider::Get() const {
    const int32_t reward = ServiceUser::Get<Configuration::SoftCurrencyConfig>().levelReward;
    WinCoinsContext coins{.coinsForLevelToDisplay = reward, .coinsForLevelCollected = reward};
    AddInGameStreak(coins);
    try {
        AddPiggyBank(coins);
    } catch (const std::exception& error) {
        ServiceUser::Get<Velmora::Logging::IGlobalLogger>().Error(error, "[WinCoins] Could not read the piggy bank");
        coins.isPiggyBankAvailable = false;
    }
    return coins;
}

void WinCoinsContextProvider::AddInGameStreak(WinCoinsContext& coins) const {
    const auto& streak = ServiceUser::Get<Configuration::InGameStreakConfig>();
    const int32_t stages = ServiceUser::Get<Levels::Progress::LevelSaveProgressService>().Data().streakStageCompleted;
    const int32_t level = ServiceUser::Get<Saves::UserDataService>().LevelNumber();
    coins.isInGameStreakAvailable = streak.enable && level >= streak.minLevel && stages > 0;
    if (!coins.isInGameStreakAvailable || streak.streakStages.empty()) return;
    for (size_t stage = 0; stage < static_cast<size_t>(stages); ++stage) {
        coins.inGameCoinsCollected += streak.streakStages[std::min(stage, streak.streakStages.size() - 1)].coins;
    }
}

void WinCoinsContextProvider::AddPiggyBank(WinCoinsContext& coins) const {
    const auto* piggyBank = Services().Try<Offers::IPiggyBankService>();
    if (!piggyBank) return;
    if (const auto* type = piggyBank->GetCurrentOfferTypeConfig()) {
        const int32_t saved = ServiceUser::Get<Saves::UserDataService>().Data<Saves::PiggyBankData>().earnedCoins;
        const int32_t room = std::max(type->maxTargetCoins - saved, 0);
        coins.piggyBankCoinsCollected = std::min(type->piggyCoinsPerLevel, room);
        coins.piggyBankMaxCoins = type->maxTargetCoins;
    }
    coins.isUseAlternativePiggyIcon = piggyBank->UseAlternativeIcon();
    coins.isPiggyBankAvailable =
        piggyBank->IsEnabled() && piggyBank->HasActiveOfferShow() && coins.piggyBankCoinsCollected > 0;
}

void WinFlowRewardsCollectHandler::Collect() {
    const WinCoinsContext coins = Get<WinCoinsContextProvider>().Get();
    auto& rewards = Get<RewardsBuffer::RewardsBufferService>();
    rewards.Add(RewardType::Coins, coins.coinsForLevelCollected, RewardOrigin::Common);
    rewards.Add(RewardType::Coins, coins.inGameCoinsCollected, RewardOrigin::InGameStreak);
    if (coins.isPiggyBankAvailable) {
        rewards.Add(RewardType::PiggyBankCoins, coins.piggyBankCoinsCollected, RewardOrigin::PiggyBank);
    }
    Add([&] {
        auto* streak = Services().Try<LiveOps::IWinStreakService>();
        const int32_t keys = streak ? streak->GetResourceRewardAmountForWin() : 0;
        if (keys < 1) return;
        streak->SetUserAcceptedLoseStreak(false);
        rewards.Add(RewardType::Keys, keys, RewardOrigin::WinStreak);
    });
    Add([&] {
        const auto* puzzles = Services().Try<LiveOps::IPuzzleEventFeatureService>();
        if (puzzles && puzzles->IsRewardPerLevelAvailable()) {
            rewards.Add(RewardType::Puzzles, puzzles->RewardPerLevel(), RewardOrigin::Events);
        }
    });
    Add([&] {
        auto& tracker = Get<Economy::RewardMultiplierCoinsTracker>();
        tracker.Reset();
        tracker.Track(coins.coinsForLevelCollected);
        const auto more =
            Get<Economy::LevelRewardMultiplierProvider>().GetRewardMultiplierResult(Economy::MultipliedLevel::JustPlayed);
        if (more.hasMultiplier) rewards.Add(RewardType::Coins, more.finalRewardCount, RewardOrigin::LevelRewardMultiplier);
    });
}

void WinFlowRewardsCollectHandler::Add(const std::function<void()>& share) {
    try {
        share();
    } catch (const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error(error, "[WinCoins] Could not add a reward for the win");
    }
}

}
