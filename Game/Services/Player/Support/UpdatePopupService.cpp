#include "Game/Services/Player/Support/UpdatePopupService.h"

#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Game/Services/Foundation/Saves/Records/Popups.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Support/AppVersion.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::Support {

using Engine::Task;
using Velmora::Logging::IGlobalLogger;

Task<bool> NativeUpdateChecker::IsUpdateAvailable() {
    try {
        const auto info = co_await m_store.GetAppUpdateInfo();
        co_return info && info->availability == Platform::UpdateAvailability::UpdateAvailable &&
            info->isFlexibleUpdateAllowed;
    } catch (const std::exception& error) {
        m_logger.Debug("Exception during update check: {0}", error.what());
    }
    co_return false;
}

bool UpdatePopupService::IsOlderThan(const std::string& version) {
    const auto wanted = ParseAppVersion(version);
    const auto running = ParseAppVersion(m_device.applicationVersion);
    if (wanted && running) return *running < *wanted;
    if (m_unreadable.insert(version).second) {
        Get<IGlobalLogger>().Warning("[Update] '{0}' or '{1}' is not a version", version, m_device.applicationVersion);
    }
    return false;
}

Task<bool> UpdatePopupService::CanShowHardUpdate(bool noContent) {
    const bool isIos = m_device.platform == "ios";
    const std::string version = noContent
                                    ? (isIos ? m_config.forcedUpdateNoContentIOS : m_config.forcedUpdateNoContentAndroid)
                                    : (isIos ? m_config.forcedUpdateIOS : m_config.forcedUpdateAndroid);
    co_return IsOlderThan(version) && (!m_config.enableNative || co_await Get<IUpdateChecker>().IsUpdateAvailable());
}

bool UpdatePopupService::CanShowSoftUpdate() {
    const auto sinceLast = m_clock.UtcNow() - m_userData.Data<Saves::UpdatePopupData>().lastTimePopupShown.Utc();
    return Get<InternetReachability::IInternetReachabilityProvider>().IsReachable() &&
           sinceLast >= std::chrono::seconds(m_config.softUpdateCooldown) && IsOlderThan(m_config.softUpdateEnable);
}

Task<> UpdateAppStep::RunAsync() {
    auto& updates = Get<IUpdatePopupService>();
    if (co_await updates.CanShowHardUpdate(false)) co_return co_await ShowUpdatePopup(true);
    if (!updates.CanShowSoftUpdate()) co_return;
    auto& userData = Get<Saves::UserDataService>();
    userData.Data<Saves::UpdatePopupData>().lastTimePopupShown = Get<Engine::Frame>().Clock().UtcNow();
    userData.SavePlayerData();
    co_await ShowUpdatePopup(false);
}

Task<> UpdateAppStep::ShowUpdatePopup(bool isForced) {
    const auto memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    Engine::TaskSource<bool> answered;
    auto popup = co_await Get<Velmora::Windows::WindowsService>().ShowAsync(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Windows::GameWindowsNames::UpdatePopup),
        Windows::UpdatePopupPayload{isForced, "loading", answered}, memory);
    co_await answered.Wait();
    co_await popup.CloseAsync();
}

}
