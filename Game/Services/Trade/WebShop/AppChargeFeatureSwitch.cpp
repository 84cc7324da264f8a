#include "Game/Services/Trade/WebShop/AppChargeFeatureSwitch.h"

namespace Game::Services::WebShop {

bool AppChargeFeatureSwitch::IsEnabled() {
    if (m_latched) return *m_latched;
    const bool isEnabled = Evaluate();
    if (m_isLatchRequested && AreFlagsLoaded()) {
        m_latched = isEnabled;
        m_logger.Information("IAP | {0} | Latched as {1} for this session", LogKey, isEnabled);
    }
    return isEnabled;
}

void AppChargeFeatureSwitch::RequestLatch() {
    m_isLatchRequested = true;
    IsEnabled();
    if (!m_latched) m_logger.Information("IAP | {0} | Latch deferred - feature flags are not loaded yet", LogKey);
}

bool AppChargeFeatureSwitch::Evaluate() const {
    return m_device.isAlternativePaymentSupported && m_flags.IsEnabled(Configuration::FeatureFlags::AppCharge);
}

}
