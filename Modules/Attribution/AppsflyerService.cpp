#include "Modules/Attribution/AppsflyerService.h"

#include <algorithm>

namespace Velmora::Attribution {

RECORD_MEMBERS(PlatformSettings, "Velmora.Attribution.PlatformSettings", platform, applicationKey, applicationID)
RECORD_MEMBERS(AppsflyerModuleSettings, "Velmora.Attribution.AppsflyerModuleSettings", platformSettings, isDebugging,
               isEnableDeeplink)

const PlatformSettings* AppsflyerModuleSettings::Of(std::string_view platform) const {
    const auto found = std::ranges::find(platformSettings, platform, &PlatformSettings::platform);
    return found == platformSettings.end() ? nullptr : &*found;
}

void AppsflyerService::Init() {
    const PlatformSettings* found = m_settings.Of(m_device.platform);
    const PlatformSettings settings = found ? *found : PlatformSettings();
    m_logger.Information("[Appsflyer] starts as '{0}', {1}", settings.applicationID,
                         settings.applicationKey.empty() ? "without a key" : "with its key");
    if (m_settings.isDebugging) m_sdk.SetIsDebug(true);
    m_sdk.InitSdk(settings.applicationKey, settings.applicationID, *this);
    m_sdk.StartSdk();
}

void AppsflyerService::onDeepLink(const Platform::DeepLink& link) {
    if (!m_settings.isEnableDeeplink) return;
    if (link.status == Platform::DeepLink::Status::Error) m_logger.Error("[Appsflyer] A deep link could not be read");
    if (link.status != Platform::DeepLink::Status::Found) return;
    m_deeplink = {link.parameters};
    DeeplinkUpdated.Fire(link.isDeferred ? DeeplinkType::Deferred : DeeplinkType::Direct);
}

}
