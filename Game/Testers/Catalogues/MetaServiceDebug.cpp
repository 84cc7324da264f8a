#include "Game/Testers/Catalogues/MetaServiceDebug.h"

#include <algorithm>
#include <stdexcept>

#include "Game/OldTown/MetaServiceExtensions.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"

namespace Game::Testers {

using Engine::Task;
using Services::Configuration::Switched;

bool MetaServiceDebug::IsEnabled() const {
    return Get<Services::Configuration::FeatureFlagService>().IsEnabled(Services::Configuration::FeatureFlags::MetaOld);
}

Task<> MetaServiceDebug::PurchaseObjectsMinusOne() {
    if (!IsEnabled()) co_return;
    auto& store = Get<OldTown::IMetaStore>();
    while (true) {
        const auto state = store.State();
        const OldTown::SceneState* scene = TryGetActiveSceneState(state.get());
        if (!scene || scene->progress.purchased >= scene->progress.total - 1) break;
        const auto open = std::ranges::find_if(scene->objects, &OldTown::ObjectState::IsOpen);
        if (open == scene->objects.end()) throw std::logic_error("nothing can be bought in " + scene->sceneId);
        co_await Get<Switched<OldTown::IMetaService>>()->PurchaseObjectAsync(open->key);
        // Nothing was bought: the player has too few stars, or another purchase is in progress.
        if (GetActiveSceneProgress(store.State().get()) == scene->progress.purchased) {
            Get<Velmora::Logging::IGlobalLogger>().Error("{0} '{1}' could not be bought", OldTown::LogTag,
                                                         ToString(open->key));
            break;
        }
    }
    Get<OldTown::MetaSceneService>().SyncSceneImmediately();
}

std::string MetaServiceDebug::StoreStateToString() const { return IsEnabled() ? ToString(Get<OldTown::IMetaStore>()) : ""; }

std::string MetaServiceDebug::ActiveSceneToString() const {
    return IsEnabled() ? Get<OldTown::IMetaStore>().ToStringActiveScene() : "";
}

}
