#include "Modules/Privacy/AdsIdentifier.h"

namespace Velmora::Privacy {

void AndroidAdsIdentifierProvider::Read() {
    m_adsId.clear();
    m_isEnabled = false;
    try {
        if (const auto info = m_client.GetAdvertisingIdInfo()) {
            m_adsId = info->id;
            m_isEnabled = !info->isLimitAdTrackingEnabled;
        } else {
            m_logger.Warning("Unable to get Android Advertising ID: the device has none");
        }
    } catch (const std::exception& error) {
        m_logger.Warning(error, "Unable to get Android Advertising ID");
    }
}

AuthorizationStatus AppTrackingTransparency::TrackingAuthorizationStatus() const {
    try {
        if (const auto info = m_client.GetAdvertisingIdInfo()) {
            return info->isLimitAdTrackingEnabled ? AuthorizationStatus::DENIED : AuthorizationStatus::AUTHORIZED;
        }
        m_logger.Error("[ATT] advertisingIdInfo is null (outer scope)");
    } catch (const std::exception& error) {
        m_logger.Error("[ATT] Failed to obtain Google Advertising Id info: {0}", error.what());
    }
    return AuthorizationStatus::NOT_DETERMINED;
}

std::string AppTrackingTransparency::IdentifierForAdvertising() const {
    if (m_device.platform != "ios") {
        m_logger.Error("[ATT] Platform '{0}' not supported", m_device.platform);
        return {};
    }
    const auto info = m_client.GetAdvertisingIdInfo();
    return info ? info->id : std::string();
}

}
