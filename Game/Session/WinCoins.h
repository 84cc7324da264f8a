#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Services/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Session/LevelLifecycleService.h"

namespace Game::Session {

// What a won level brings in coins.
struct WinCoinsContext {
    int32_t coinsForLevelCollected = 0;
    int32_t inGameCoinsCollected = 0;  // for good moves in a row
    bool isInGameStreakAvailable = false;
};

class WinCoinsContextProvider : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    WinCoinsContext Get() const;
};

// Puts them with the pending rewards, and what harder levels bring on top. The player sees them arrive on the main screen.
class WinFlowRewardsCollectHandler : public IRewardsCollectHandler, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void Collect() override;
};

}
