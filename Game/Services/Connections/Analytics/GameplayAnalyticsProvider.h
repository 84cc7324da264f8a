#pragma once

#include <functional>
#include <string>

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/TutorialAnalytics.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Time/SimpleStopWatch.h"

namespace Game::Services::Saves {
struct UserData;
}

namespace Game::Services::Analytics {

// The services and values that the board needs to send the analytics events of a level.
struct GameplayAnalyticsProvider {
    ILevelAnalytics& levelAnalytics;
    IGameplayScreenAnalytics& gameplayScreenAnalytics;
    ITutorialAnalytics& tutorialAnalytics;
    Levels::Progress::LevelSaveProgressService& counters;
    Time::SimpleStopWatch& levelStopWatch;
    Time::SimpleStopWatch& tutorialStopWatch;

    Saves::UserData& user;
    std::function<void()> savePlayerData;
    std::function<Configuration::PlayerStatusType()> playerStatus;
    std::function<float()> levelRewardMultiplier;
    // Whether restoring the stock can cost coins.
    std::function<bool()> isPaidRestoreEnabled;
    // The number of restores in this level, including the first one, which is free. Restores are only counted if
    // `isPaidRestoreEnabled` returns true.
    std::function<int32_t()> paidRestoreCount;
};

}
