#include "Game/OldTown/MetaGates.h"

#include "Game/OldTown/MetaDisplayService.h"
#include "Game/OldTown/MetaServiceDebug.h"

namespace Game::OldTown {

namespace FeatureFlags = Services::Configuration::FeatureFlags;
using Services::Configuration::FeatureFlagService;

// Nothing but the menu starts the old town, and only when it is to be seen.
Task<> MetaServiceEnable::TryShowMetaAsync() {
    if (!Get<IMetaStore>().State()) {
        auto initialized = m_service.InitializeAsync();
        co_await initialized.Settled();
        if (const auto error = initialized.Error()) {
            Get<Velmora::Logging::IGlobalLogger>().Error(error, "{0} there is no old town", LogTag);
            co_return;
        }
    }
    co_await Get<MetaDisplayService>().TryShowMetaAsync();
}

Task<> MetaServiceEnable::TryHideMetaAsync() { return Get<MetaDisplayService>().TryHideMetaAsync(); }

IMetaService& MetaServiceGate::Service() const {
    if (Get<FeatureFlagService>().IsEnabled(FeatureFlags::MetaOld)) return Get<MetaServiceEnable>();
    return Get<MetaServiceDisable>();
}

IMetaServiceDebug& MetaServiceDebugGate::Service() const {
    if (Get<FeatureFlagService>().IsEnabled(FeatureFlags::MetaOld)) return Get<MetaServiceDebugEnabled>();
    return Get<MetaServiceDebugDisabled>();
}

}
