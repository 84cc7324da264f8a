#pragma once

#include <map>
#include <optional>

#include "Engine/Tasks/TaskScope.h"
#include "Game/OldTown/MetaStore.h"
#include "Game/OldTown/Scenes/SceneObjects.h"

namespace Game::OldTown {

// Keeps what stands in one scene like the store: what is bought is seen from the next sync on.
class SceneContentPresenter {
public:
    SceneContentPresenter(std::string sceneId, DefaultSceneObjectsOrchestrator& objects, IMetaStore& store,
                          Velmora::Logging::IGlobalLogger& logger, const Engine::ErrorReporter& errors);

    // Throws if the scene is another one, or unknown to the store.
    Task<> Initialize(CancellationToken token);

    // One thing appears after another.
    Task<> SyncScene(CancellationToken token);
    void SyncSceneImmediately();

    Task<> HideAll(CancellationToken token) { return m_objects.HideAll(true, std::move(token)); }

private:
    void OnMetaChanged(const MetaState& state);
    Task<> Sync(SceneState scene, bool immediate, CancellationToken token);

    const std::string m_sceneId;
    DefaultSceneObjectsOrchestrator& m_objects;
    IMetaStore& m_store;
    Velmora::Logging::IGlobalLogger& m_logger;
    std::optional<SceneState> m_changed;  // as the store last published it since this was made
    std::map<ObjectKey, bool> m_shown;
    Engine::DisposableAction m_listening;
    Engine::TaskScope m_work;
};

}
