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

// ShowAsync ends when the spinner has appeared, CloseAsync when it has disappeared.
class ILoaderWithSpinnerPopupService {
public:
    virtual ~ILoaderWithSpinnerPopupService() = default;
    virtual Engine::Task<> ShowAsync() = 0;
    virtual Engine::Task<> CloseAsync() = 0;
};

// The level that the player plays next.
struct LevelInfo {
    std::optional<LevelToPlay> level;  // nullopt if it could not be loaded
    bool isContinueGame = false;       // the player can continue the level from its save
};

// Tells screens whether the next level exists, whether the player may play it, and whether it can be loaded. Concurrent
// calls share one result. `placement` tells analytics which screen has asked.
class LevelAvailabilityService {
public:
    LevelAvailabilityService(ILevelProvider& levels, const Progress::LevelRestoreService& restore,
                             const Saves::UserProgressData& userProgress,
                             const InternetReachability::IInternetReachabilityProvider& internet,
                             const InternetReachability::INoInternetGameChecker& offlineGames,
                             InternetReachability::INoInternetPopupService& noInternetPopup,
                             ILoaderWithSpinnerPopupService& loader, Engine::Frame& frame);

    // Whether the player has won every level in the list of levels. False until the list has been loaded.
    bool IsMaxLevelReached() const;

    // Returns false and shows a popup if the player has won too many levels in a row without internet.
    bool CanPlayWithoutInternetOrShowNoInternetPopup(std::string placement);

    // Loads the next level. After each failure, shows a popup and tries again when the player presses "retry".
    Engine::Task<LevelInfo> GetActualLevelInfoOrShowDisconnectPopupAsync(std::string placement);

    Engine::Task<LevelInfo> LoadActualLevelInfoAsync();

    Engine::Task<bool> HasProgressInActualLevel() { co_return (co_await LoadActualLevelInfoAsync()).isContinueGame; }

private:
    Engine::Task<std::optional<LevelToPlay>> LoadActualLevel();
    Engine::Task<LevelInfo> LoadWithRetries(std::string placement);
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
    Engine::SharedTasks<std::monostate, LevelInfo> m_retriedLoads;
    Engine::TaskScope m_openPopups;
};

}
