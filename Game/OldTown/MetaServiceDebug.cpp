#include "Game/OldTown/MetaServiceDebug.h"

#include <algorithm>
#include <stdexcept>

#include "Game/OldTown/MetaServiceExtensions.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"

namespace Game::OldTown {

MetaServiceDebugEnabled::MetaServiceDebugEnabled(Engine::Container& services)
    : ServiceUser(services), m_work(Get<Engine::Frame>().Errors()) {}

Task<> MetaServiceDebugEnabled::PurchaseObjectsMinusOne() {
    auto& store = Get<IMetaStore>();
    while (true) {
        const auto state = store.State();
        const SceneState* scene = TryGetActiveSceneState(state.get());
        if (!scene || scene->progress.purchased >= scene->progress.total - 1) break;
        const auto open = std::ranges::find_if(scene->objects, &ObjectState::IsOpen);
        if (open == scene->objects.end()) throw std::logic_error("nothing can be bought in " + scene->sceneId);
        co_await Get<IMetaService>().PurchaseObjectAsync(open->key);
        // Too few stars, or something else is being bought.
        if (GetActiveSceneProgress(store.State().get()) == scene->progress.purchased) {
            Get<Velmora::Logging::IGlobalLogger>().Error("{0} '{1}' could not be bought", LogTag, ToString(open->key));
            break;
        }
    }
    Get<MetaSceneService>().SyncSceneImmediately();
}

void MetaServiceDebugEnabled::PurchaseObjectAsync(std::string sceneId, std::string buildingId, int32_t level) {
    m_work.Run(Get<IMetaService>().PurchaseObjectAsync({std::move(sceneId), std::move(buildingId), level}));
}

std::string MetaServiceDebugEnabled::StoreStateToString() const { return ToString(Get<IMetaStore>()); }

std::string MetaServiceDebugEnabled::ActiveSceneToString() const { return Get<IMetaStore>().ToStringActiveScene(); }

}
