#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/ReactiveProperty.h"
#include "Game/OldTown/Scenes/SceneContentPresenter.h"
#include "Modules/Memory/MemoryContext.h"

namespace Game::OldTown {

// Loads the scenes of the old town, one at a time.
class AdditiveSceneLoader : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Throws if the scene does not exist, or if it has no MetaSceneRoot.
    Task<MetaSceneRoot*> LoadAsync(std::string sceneId, CancellationToken token);
    Task<> UnloadAsync();

    static std::string BuildSceneAddress(const std::string& key) { return "meta_" + key; }

private:
    Engine::Handle<Engine::Object> m_scene;
    Velmora::Memory::MemoryContextSource m_memory;
};

// Shows the active scene of the old town. After `Initialize`, it replaces the scene when another one becomes active in
// IMetaStore.
class MetaSceneService : Engine::ServiceUser {
public:
    explicit MetaSceneService(Engine::Container& services);

    Task<> Initialize();
    // Replaces the current scene, and cancels an earlier call that is still loading. Errors are logged.
    Task<> LoadScene(std::string nextSceneId);
    Task<> CloseCurrent() { return Close({}); }

    // Shows the objects that were bought since the last call, one after another.
    Task<> SyncScene(CancellationToken token);
    void SyncSceneImmediately();

    const Engine::ReactiveProperty<bool>& IsShown() const { return m_isShown; }

private:
    Task<> Replace(std::string nextSceneId, CancellationToken token);
    Task<> Close(CancellationToken token);

    Velmora::Logging::IGlobalLogger& m_logger = Get();
    IMetaStore& m_store = Get();
    AdditiveSceneLoader& m_loader = Get();
    std::string m_currentSceneId;
    Engine::ReactiveProperty<bool> m_isShown;
    std::unique_ptr<SceneContentPresenter> m_presenter;
    Engine::CancellationSource m_loading;
    Engine::DisposableAction m_listening;
    Engine::ServiceTasks m_work;
};

}
