#pragma once

#include <functional>
#include <string>

#include "Game/Services/Analytics/LevelAnalytics.h"
#include "Game/Services/Configuration/Sections/Gameplay.h"
#include "Game/Services/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Saves/Records/UserData.h"
#include "Game/Services/Time/SimpleStopWatch.h"

namespace Game::Services::Analytics {

struct PopupShow {
    std::string placement;
    std::string screenName;
    std::string context;  // JSON
    int32_t rewardedAmount = -1;
    int32_t cardsLeftAmount = -1;
    std::string contentId;
    int32_t offerIteration = -1;
};

class IGameplayScreenAnalytics {
public:
    virtual ~IGameplayScreenAnalytics() = default;
    virtual void SendPopupShowEvent(const PopupShow& popup) = 0;
};

class ITutorialAnalytics {
public:
    virtual ~ITutorialAnalytics() = default;
    // Of the tutorial that a new player meets first. Steps count from 1.
    virtual void SendInstallTutorialStepEvent(int step, int seconds) = 0;
};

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
