#include "Game/Services/Interface/Windows/WindowsVariantResolver.h"

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Services::Windows {

bool UiVariantConfig::UseNewUI() {
    if (!m_useNewUi) {
        m_useNewUi = m_flags.IsEnabled(Configuration::FeatureFlags::NewUIFeatureFlag) && m_config.useNewUI;
    }
    return *m_useNewUi;
}

Velmora::Windows::WindowRegistrationId WindowsVariantResolver::Resolve(const Velmora::Windows::WindowRegistrationId& id) {
    if (!m_config.UseNewUI()) return id;
    const Velmora::Windows::WindowRegistrationId variant(id.Id(), Velmora::Windows::NewUiVariant);
    if (m_windows.TryGet(variant)) return variant;
    m_logger.Information(
        "[WindowsVariantResolver] NewUi variant is not registered for window '{0}'. Falling back to default.", id.Id());
    return id;
}

}
