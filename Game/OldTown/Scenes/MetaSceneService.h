#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/ReactiveProperty.h"
#include "Game/OldTown/Scenes/SceneContentPresenter.h"
#include "Modules/Memory/MemoryContext.h"

namespace Game::OldTown {

// Loads one scene at a time, beside what is there. That of "village" is the template "meta_village".
class AdditiveSceneLoader : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Throws if there is no such scene, or if it is none of the old town.
    Task<MetaSceneRoot*> LoadAsync(std::string sceneId, CancellationToken token);
    Task<> UnloadAsync();

    static std::string BuildSceneAddress(const std::string& key) { return "meta_" + key; }

private:
    Engine::Handle<Engine::Object> m_scene;
    Velmora::Memory::MemoryContextSource m_memory;
};

// Shows the scene that the player builds. From `Initialize` on it is always the active one of the store.
class MetaSceneService : Engine::ServiceUser {
public:
    explicit MetaSceneService(Engine::Container& services);

    Task<> Initialize();
    // One that is still loading gives way. What fails goes to the log.
    Task<> LoadScene(std::string nextSceneId);
    Task<> CloseCurrent() { return Close({}); }

    // What was bought since the last time appears, one thing after another.
    Task<> SyncScene(CancellationToken token);
    void SyncSceneImmediately();

    // Whether there is a scene behind the menu.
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
