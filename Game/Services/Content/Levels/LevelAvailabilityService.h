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

// Covers the screen while the player waits. The tasks end when the cover is shown, or has gone.
class ILoaderWithSpinnerPopupService {
public:
    virtual ~ILoaderWithSpinnerPopupService() = default;
    virtual Engine::Task<> ShowAsync() = 0;
    virtual Engine::Task<> CloseAsync() = 0;
};

// The level that the player plays next.
struct LevelInfo {
    std::optional<LevelToPlay> level;
    bool isContinueGame = false;  // the player has begun it already
};

// Tells the screens that start levels whether there is a level, whether it may be played, and whether it can be loaded. Calls at
// the same time share one answer. `placement` tells analytics where the player is.
class LevelAvailabilityService {
public:
    LevelAvailabilityService(ILevelProvider& levels, const Progress::LevelRestoreService& restore,
                             const Saves::UserProgressData& userProgress,
                             const InternetReachability::IInternetReachabilityProvider& internet,
                             const InternetReachability::INoInternetGameChecker& offlineGames,
                             InternetReachability::INoInternetPopupService& noInternetPopup,
                             ILoaderWithSpinnerPopupService& loader, Engine::Frame& frame);

    // Whether the player has won every level that exists.
    bool IsMaxLevelReached() const;

    // If it is false, a popup tells the player.
    bool CanPlayWithoutInternetOrShowNoInternetPopup(std::string placement);

    // Tries until a level is loaded. Asks the player before each new attempt.
    Engine::Task<LevelInfo> GetActualLevelInfoOrShowDisconnectPopupAsync(std::string placement);

    // Tries once, without a popup.
    Engine::Task<LevelInfo> LoadActualLevelInfoAsync();

    // Whether the player has begun the next level already.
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
