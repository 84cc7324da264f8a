#include "Game/OldTown/MetaGates.h"

#include "Game/OldTown/MetaDisplayService.h"

namespace Game::OldTown {

// Initializes the old town when the menu shows it for the first time, because no boot step does.
Task<> MetaServiceEnable::TryShowMetaAsync() {
    if (!Get<IMetaStore>().State()) {
        auto initialized = m_service.InitializeAsync();
        co_await initialized.Settled();
        if (const auto error = initialized.Error()) {
            Get<Velmora::Logging::IGlobalLogger>().Error(error, "{0} the old town could not be initialized", LogTag);
            co_return;
        }
    }
    co_await Get<MetaDisplayService>().TryShowMetaAsync();
}

Task<> MetaServiceEnable::TryHideMetaAsync() { return Get<MetaDisplayService>().TryHideMetaAsync(); }

}
