#include "Game/Services/Content/Levels/LevelAvailabilityService.h"

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"

namespace Game::Services::Levels {

using Engine::Task;

LevelAvailabilityService::LevelAvailabilityService(ILevelProvider& levels, const Progress::LevelRestoreService& restore,
                                                   const Saves::UserProgressData& userProgress,
                                                   const InternetReachability::IInternetReachabilityProvider& internet,
                                                   const InternetReachability::INoInternetGameChecker& offlineGames,
                                                   InternetReachability::INoInternetPopupService& noInternetPopup,
                                                   ILoaderWithSpinnerPopupService& loader, Engine::Frame& frame)
    : m_levels(levels), m_restore(restore), m_userProgress(userProgress), m_internet(internet), m_offlineGames(offlineGames),
      m_noInternetPopup(noInternetPopup), m_loader(loader), m_errors(frame.Errors()), m_loads(m_errors),
      m_retriedLoads(m_errors), m_openPopups(m_errors) {}

bool LevelAvailabilityService::IsMaxLevelReached() const {
    const auto levels = m_levels.BasicMapLevels();
    return !levels.empty() && std::cmp_greater_equal(m_userProgress.currentLevel, levels.size());
}

bool LevelAvailabilityService::CanPlayWithoutInternetOrShowNoInternetPopup(std::string placement) {
    if (m_offlineGames.CanPlayWithoutInternet()) return true;
    m_openPopups.Run(ShowNoInternetPopup(std::move(placement), false));
    return false;
}

Task<std::optional<LevelToPlay>> LevelAvailabilityService::LoadActualLevel() {
    try {
        co_return co_await m_levels.LoadActualLevelDataAsync(m_userProgress.currentLevel);
    } catch (const std::exception&) {
        m_errors.Report(std::current_exception());
        co_return std::nullopt;
    }
}

Task<LevelInfo> LevelAvailabilityService::LoadActualLevelInfoAsync() {
    auto level = co_await m_loads.StartOrJoin({}, [this] { return LoadActualLevel(); });
    const bool isContinueGame = level && m_restore.IsLevelRestorable(level->level.levelId, level->level.bundleHash);
    co_return {std::move(level), isContinueGame};
}

Task<LevelInfo> LevelAvailabilityService::GetActualLevelInfoOrShowDisconnectPopupAsync(std::string placement) {
    return m_retriedLoads.StartOrJoin({}, [this, placement = std::move(placement)] { return LoadWithRetries(placement); });
}

Task<LevelInfo> LevelAvailabilityService::LoadWithRetries(std::string placement) {
    LevelInfo info = co_await LoadActualLevelInfoAsync();
    while (!info.level) {
        // If the device is online, the popup says that the server does not respond.
        co_await ShowNoInternetPopup(placement, m_internet.IsReachable());
        co_await m_loader.ShowAsync();
        info = co_await LoadActualLevelInfoAsync();
        co_await m_loader.CloseAsync();
    }
    co_return info;
}

Task<> LevelAvailabilityService::ShowNoInternetPopup(std::string placement, bool showAsServerUnavailable) {
    Engine::TaskSource<> answered;
    co_await m_noInternetPopup.ShowAsync({.onRetry = [answered]() mutable { answered.SetValue(); },
                                          .showAsServerUnavailable = showAsServerUnavailable,
                                          .placement = std::move(placement)});
    co_await answered.Wait();
    co_await m_noInternetPopup.CloseAsync();
}

}
