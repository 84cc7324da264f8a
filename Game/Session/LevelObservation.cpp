#include "Game/Session/LevelObservation.h"

#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Services/Player/Economy/PaidRestoreStockService.h"
#include "Game/Services/Trade/Ads/Policies/PaywallService.h"

namespace Game::Session {

using namespace Services;

LevelObservation::LevelObservation(Engine::Container& services)
    : ServiceUser(services), m_levelStopWatch(Get<Engine::Frame>()), m_tutorialStopWatch(Get<Engine::Frame>()),
      m_provider{.levelAnalytics = Get<Analytics::ILevelAnalytics>(),
                 .gameplayScreenAnalytics = Get<Analytics::IGameplayScreenAnalytics>(),
                 .tutorialAnalytics = Get<Analytics::ITutorialAnalytics>(),
                 .counters = Get<Levels::Progress::LevelSaveProgressService>(),
                 .levelStopWatch = m_levelStopWatch,
                 .tutorialStopWatch = m_tutorialStopWatch,
                 .user = Get<Saves::UserDataService>().Data(),
                 .savePlayerData = [&user = Get<Saves::UserDataService>()] { user.SavePlayerData(); },
                 .playerStatus = [this] { return Get<Ads::PaywallService>().GetPlayerStatus(); },
                 .levelRewardMultiplier = [this] { return RewardMultiplier(); },
                 .isPaidRestoreEnabled = [this] { return Get<Economy::PaidRestoreStockService>().IsFeatureEnabled(); },
                 .paidRestoreCount = [this] { return Get<Economy::PaidRestoreStockService>().PaidRestoreCount(); }} {}

// Only analytics needs the multiplier. After an error, returns 1, so that the player can still play and leave the
// level.
float LevelObservation::RewardMultiplier() const {
    using namespace Economy;
    try {
        return Get<LevelRewardMultiplierProvider>().GetRewardMultiplierResult(MultipliedLevel::Next).multiplier;
    } catch (const std::exception&) {
        Get<Engine::Frame>().Errors().Report(std::current_exception());
        return 1;
    }
}

void LevelObservation::Pause(const std::string& scope) {
    m_pauses.insert(scope);
    m_levelStopWatch.Pause(true);
}

void LevelObservation::Resume(const std::string& scope) {
    m_pauses.erase(scope);
    m_levelStopWatch.Pause(!m_pauses.empty());
}

}
