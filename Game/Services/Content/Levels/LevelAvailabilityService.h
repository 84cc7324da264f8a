#pragma once

#include <string>
#include <variant>

#include "Engine/Tasks/SharedTasks.h"
#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetGameChecker.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetPopupService.h"

namespace Game::Services::Saves {
struct UserProgressData;
}

namespace Game::Services::Levels {

// Covers the screen while the player waits. Both end when that can be seen.
class ILoaderWithSpinnerPopupService {
public:
    virtual ~ILoaderWithSpinnerPopupService() = default;
    virtual Engine::Task<> ShowAsync() = 0;
    virtual Engine::Task<> CloseAsync() = 0;
};

// The level that the player plays next.
struct LevelInfo {
    std::optional<LevelToPlay> level;
    bool isContinueGame = false;  // the player has left it in the middle
};

// Answers the screens from which a level is started: is there one, may it be played, can it be loaded. Several may ask at the
// same time; they share one answer. `placement` tells the statistics where the player is.
class LevelAvailabilityService {
public:
    LevelAvailabilityService(ILevelProvider& levels, const Progress::LevelRestoreService& restore,
                             const Saves::UserProgressData& userProgress,
                             const InternetReachability::IInternetReachabilityProvider& internet,
                             const InternetReachability::INoInternetGameChecker& offlineGames,
                             InternetReachability::INoInternetPopupService& noInternetPopup,
                             ILoaderWithSpinnerPopupService& loader, Engine::Frame& frame);

    // Whether the player has played all there is.
    bool IsMaxLevelReached() const;

    // Tells the player if the answer is no.
    bool CanPlayWithoutInternetOrShowNoInternetPopup(std::string placement);

    // Tries until there is a level, and asks the player before each new attempt.
    Engine::Task<LevelInfo> GetActualLevelInfoOrShowDisconnectPopupAsync(std::string placement);

    // Tries once, and says nothing to the player.
    Engine::Task<LevelInfo> LoadActualLevelInfoAsync();

    // Whether the player has left the next level in the middle.
    Engine::Task<bool> HasProgressInActualLevel() { co_return (co_await LoadActualLevelInfoAsync()).isContinueGame; }

private:
    Engine::Task<std::optional<LevelToPlay>> LoadActualLevel();
    Engine::Task<LevelInfo> LoadUntilThereIsALevel(std::string placement);
    // Ends when the player wants to try again.
    Engine::Task<> ShowNoInternetPopup(std::string placement, bool showAsServerUnavailable);

    ILevelProvider& m_levels;
    const Progress::LevelRestoreService& m_restore;
    const Saves::UserProgressData& m_userProgress;
    const InternetReachability::IInternetReachabilityProvider& m_internet;
    const InternetReachability::INoInternetGameChecker& m_offlineGames;
    InternetReachability::INoInternetPopupService& m_noInternetPopup;
    ILoaderWithSpinnerPopupService& m_loader;
    const Engine::ErrorReporter& m_errors;

    Engine::SharedTasks<std::monostate, std::optional<LevelToPlay>> m_loads;
    Engine::SharedTasks<std::monostate, LevelInfo> m_insistentLoads;
    Engine::TaskScope m_openPopups;
};

}
