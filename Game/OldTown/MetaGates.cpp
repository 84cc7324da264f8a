#include "Game/OldTown/MetaGates.h"

#include "Game/OldTown/MetaDisplayService.h"

namespace Game::OldTown {

// The menu is the only one to start the old town, when it first shows it.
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

}
