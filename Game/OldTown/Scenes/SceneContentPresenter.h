#pragma once

#include <map>
#include <optional>

#include "Engine/Tasks/TaskScope.h"
#include "Game/OldTown/MetaStore.h"
#include "Game/OldTown/Scenes/SceneObjects.h"

namespace Game::OldTown {

// Shows the purchased objects of one scene. New purchases become visible with the next sync.
class SceneContentPresenter {
public:
    SceneContentPresenter(std::string sceneId, DefaultSceneObjectsOrchestrator& objects, IMetaStore& store,
                          Velmora::Logging::IGlobalLogger& logger, const Engine::ErrorReporter& errors);

    // Throws if the loaded scene has another id, or if the store does not contain the scene.
    Task<> Initialize(CancellationToken token);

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
    std::optional<SceneState> m_changed;  // the last state that the store has published since Initialize
    std::map<ObjectKey, bool> m_shown;
    Engine::DisposableAction m_listening;
    Engine::TaskScope m_work;
};

}
