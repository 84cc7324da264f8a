#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Session/LevelLifecycleService.h"

namespace Game::Session {

// What a won level brings in coins.
struct WinCoinsContext {
    int32_t coinsForLevelToDisplay = 0;  // with what a hard level brings on top, if the screen says so
    int32_t coinsForLevelCollected = 0;
    int32_t inGameCoinsCollected = 0;  // for good moves in a row
    bool isInGameStreakAvailable = false;
    // What of it goes into the piggy bank, which may not be there.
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

// Puts them with the pending rewards, together with what harder levels and events bring on top. They are paid where the player
// sees them arrive: on the win screen, or on the main screen.
class WinFlowRewardsCollectHandler : public IRewardsCollectHandler, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Collect() override;

private:
    // One of them that fails takes nothing from the others.
    void Add(const std::function<void()>& share);
};

}
