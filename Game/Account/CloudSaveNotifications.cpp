#include "Game/Account/CloudSaveNotifications.h"

#include "Game/Account/SavePopups.h"
#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Game/Services/Interface/LoadingScreen/LoadingScreenService.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Interface/Popups/NoInternetPopupService.h"
#include "Game/Services/Player/CloudSave/CloudSaveAnalyticsPlacementHolder.h"
#include "Game/Services/Player/CloudSave/CloudSaveClient.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Account {

using Engine::CancellationToken;
using Engine::DisposableAction;
using Services::CloudSave::CloudSaveChoicePopupType;
using Services::CloudSave::LogTag;
using Velmora::Windows::WindowType;

static constexpr double OfflineRetryFallbackDelay = 3;
using Services::Analytics::ScreenAnalyticsKeys::CloudSave;

std::string CloudSaveNotifications::Placement() const {
    static constexpr const char* Names[] = {"loading", "main",  "in_game",       "settings", "win",
                                            "fail",    "about", "rate_us_stars", "shop"};
    return Names[static_cast<size_t>(Get<Services::CloudSave::ICloudSaveAnalyticsPlacementHolder>().Current())];
}

CloudSaveNotifications::CloudSaveNotifications(Engine::Container& services)
    : ServiceUser(services), m_memory(Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource()),
      m_closing(Get<Engine::Frame>().Errors()) {}

static Task<> Store(Task<Velmora::Windows::WindowsInstanceToken> showing, Velmora::Windows::WindowsInstanceToken& window) {
    window = co_await std::move(showing);
}

// Blocks touches while the window appears. Otherwise a player who is tapping cards could press one of its buttons by
// accident.
template <class Payload>
Task<DisposableAction> CloudSaveNotifications::Open(Velmora::Windows::WindowRegistrationId id, Payload payload) {
    // The loading screen blocks all touches, so wait until it has closed.
    co_await Get<Services::LoadingScreen::LoadingScreenService>().UntilGoneAsync();
    WindowsInstanceToken window;
    co_await Get<Velmora::Input::BlockableInput>().BlockWhileAppearing(
        Store(m_windows.ShowAsync(id, std::move(payload), m_memory, WindowType::Modal), window));
    if (!window) throw Engine::Cancelled{};
    co_return DisposableAction([&windows = m_windows, life = m_windows.Life(), window] {
        if (*life && !window.WasClosed()) windows.CloseInBackground(window);
    });
}

Task<> CloudSaveNotifications::ShowCloudNewerThanDeviceAsync() {
    const auto open = co_await Open(GameWindowsNames::CloudSaveNeedUpdatePopup, Velmora::Windows::NoPayload());
    const std::string id = GameWindowsNames::CloudSaveNeedUpdatePopup.ToString();
    co_await Get<Engine::Frame>().Until([&] {
        const auto windows = m_windows.OpenWindows();
        return std::ranges::find(windows, id) == windows.end();
    });
}

Task<bool> CloudSaveNotifications::RequestUserChoiceAsync(Services::CloudSave::CloudMergeState local,
                                                          Services::CloudSave::CloudMergeState cloud, int64_t cloudTimestamp,
                                                          CloudSaveChoicePopupType type) {
    if (type == CloudSaveChoicePopupType::OlderSaveFound)
        co_return co_await AskAboutOlderSave(std::move(cloud), cloudTimestamp);
    TaskSource<bool> useCloud;
    const auto open = co_await Open(GameWindowsNames::CloudSaveConflictPopup,
                                    CloudSaveConflictPopupPayload{std::move(local), std::move(cloud), useCloud});
    co_return co_await useCloud.Wait();
}

Task<bool> CloudSaveNotifications::AskAboutOlderSave(Services::CloudSave::CloudMergeState cloud, int64_t cloudTimestamp) {
    auto& time = Get<Services::Time::IServerTimeProvider>();
    co_await time.UpdateServerTimeOrReturnAsync();
    Services::CloudSave::AccountSaveDetails details{.level = cloud.level + 1, .coins = cloud.coins};
    if (const auto now = time.SyncedUtcTime(); now && cloudTimestamp > 0) {
        details.timeSinceSave = std::max<double>(
            0, static_cast<double>(std::chrono::duration_cast<std::chrono::seconds>(now->time_since_epoch()).count() -
                                   cloudTimestamp));
    }
    TaskSource<bool> confirmed;
    const auto open = co_await Open(GameWindowsNames::SocialLoginAnotherSaveFound,
                                    SocialLoginAnotherSaveFoundPayload{details, confirmed, {}, Placement()});
    co_return co_await confirmed.Wait();
}

Task<bool> CloudSaveNotifications::RequestOverwriteCloudConfirmAsync() {
    TaskSource<bool> confirmed;
    const auto open =
        co_await Open(GameWindowsNames::CloudSaveOverwriteConfirmPopup, CloudSaveOverwriteConfirmPopupPayload{confirmed});
    co_return co_await confirmed.Wait();
}

Task<bool> CloudSaveNotifications::ShowNoInternet(bool canClose, CancellationToken token) {
    auto& popup = Get<Services::Popups::NoInternetPopupService>();
    TaskSource<bool> retry;
    NoInternetPopupPayload payload{.onRetry = [retry]() mutable { retry.SetValue(true); }, .placement = CloudSave};
    if (canClose) payload.onClose = [retry]() mutable { retry.SetValue(false); };
    payload.showAsDeletionPending = Get<Services::CloudSave::ICloudSaveClient>().IsDeletionPending() &&
                                    Get<Services::InternetReachability::IInternetReachabilityProvider>().IsReachable();
    auto showing = popup.ShowAsync(std::move(payload), WindowType::Modal);
    co_await showing.Settled();
    if (showing.Error()) {
        m_logger.Warning(showing.Error(), "{0} {1} - the no internet popup is busy", LogTag,
                         canClose ? "ShowLinkSyncRetryPopupAsync" : "ShowNoInternetAsync");
        if (canClose) co_return false;
        co_await Get<Engine::Frame>().Seconds(OfflineRetryFallbackDelay, std::move(token));
        co_return true;
    }
    // Closes the popup even if this task is cancelled. The game has only one such popup, and other callers may need it.
    DisposableAction close([this] {
        m_closing.Run([](Services::Popups::NoInternetPopupService& open) -> Task<> { co_await open.CloseAsync(); },
                      std::ref(Get<Services::Popups::NoInternetPopupService>()));
    });
    auto answer = [](TaskSource<bool> source, CancellationToken leave) -> Task<bool> {
        co_return co_await source.Wait(std::move(leave));
    }(retry, std::move(token));
    co_await answer.Settled();
    close.Dispose();
    // The caller may open the popup again at once, which is only possible when it has closed.
    co_await Get<Engine::Frame>().Until([this] { return m_closing.IsIdle(); });
    co_return (answer.Status() == Engine::TaskStatus::Succeeded && answer.Take());
}

Task<> CloudSaveNotifications::ShowNoInternetAsync() { co_await ShowNoInternet(false, {}); }

Task<bool> CloudSaveNotifications::ShowLinkSyncRetryPopupAsync(CancellationToken token) {
    return ShowNoInternet(true, std::move(token));
}

Task<> CloudSaveNotifications::ShowBlockingProgressAsync() {
    return Get<Services::Popups::LoaderWithSpinnerPopupService>().ShowAsync();
}

Task<> CloudSaveNotifications::HideBlockingProgressAsync() {
    return Get<Services::Popups::LoaderWithSpinnerPopupService>().CloseAsync();
}

Task<> CloudSaveNotifications::ShowHardRebootAsync() {
    TaskSource<> finished;
    const WindowsInstanceToken window =
        co_await m_windows.ShowAsync(GameWindowsNames::SocialLoginRestartPopup,
                                     SocialLoginRestartPopupPayload{finished, Placement()}, m_memory, WindowType::Modal);
    // Without the popup, there is no countdown, and the caller quits the game at once.
    if (window) co_await finished.Wait();
}

Task<> CloudSaveNotifications::ShowSomethingWentWrong() {
    const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(GameWindowsNames::SomethingWentWrongPopup);
    co_await m_windows.ShowAsync(id, m_memory, WindowType::Modal);
}

}
