#pragma once

#include <functional>
#include <string>

#include "Game/Services/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Analytics/Senders/TutorialAnalytics.h"
#include "Game/Services/Configuration/Sections/Gameplay.h"
#include "Game/Services/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Time/SimpleStopWatch.h"

namespace Game::Services::Saves {
struct UserData;
}

namespace Game::Services::Analytics {

// What those need who watch a level and tell of it.
struct GameplayAnalyticsProvider {
    ILevelAnalytics& levelAnalytics;
    IGameplayScreenAnalytics& gameplayScreenAnalytics;
    ITutorialAnalytics& tutorialAnalytics;
    Levels::Progress::LevelSaveProgressService& counters;
    Time::SimpleStopWatch& levelStopWatch;
    Time::SimpleStopWatch& tutorialStopWatch;

    Saves::UserData& user;
    std::function<void()> savePlayerData;
    Configuration::PlayerStatusType playerStatus = Configuration::PlayerStatusType::NonPayer;
    std::function<float()> levelRewardMultiplier;
    // Turnings of the stock that the player has paid for. Without it they are free.
    std::function<int32_t()> paidRestoreCount;
};

}
