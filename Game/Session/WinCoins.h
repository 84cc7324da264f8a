#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Session/LevelLifecycleService.h"

namespace Game::Session {

struct WinCoinsContext {
    int32_t coinsForLevelToDisplay = 0;  // the win screen adds the bonus for a hard level to this number
    int32_t coinsForLevelCollected = 0;  // never includes that bonus
    int32_t inGameCoinsCollected = 0;    // for good moves in a row
    bool isInGameStreakAvailable = false;
    int32_t piggyBankCoinsCollected = 0;
    int32_t piggyBankMaxCoins = 0;
    bool isPiggyBankAvailable = false;
    bool isUseAlternativePiggyIcon = false;
};

class WinCoinsContextProvider : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    WinCoinsContext Get() const;

private:
    void AddInGameStreak(WinCoinsContext& coins) const;
    void AddPiggyBank(WinCoinsContext& coins) const;
};

class WinFlowRewardsCollectHandler : public IRewardsCollectHandler, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Collect() override;

private:
    void Add(const std::function<void()>& share);
};

}
