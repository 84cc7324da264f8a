/*
 * Replaces the displayed town scene whenever the store names another active one. LoadScene cancels
 * the load before it and runs Replace, which closes the old scene, loads the next one through
 * AdditiveSceneLoader and gives its objects to a new SceneContentPresenter. The current id and the
 * shown flag are set only after all of that has succeeded. Sync calls go to the presenter and do
 * nothing while there is none.
 */
#include "Game/OldTown/Scenes/MetaSceneService.h"

#include <stdexcept>

#include "Game/OldTown/MetaService.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::OldTown {

using Velmora::Assets::AssetsLoaderService;

Task<MetaSceneRoot*> AdditiveSceneLoader::LoadAsync(std::string sceneId, CancellationToken token) {
    token.ThrowIfCancelled();
    // The id "village" gives the address "meta_village".
    const std::string address = BuildSceneAddress(sceneId);
    auto memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    const auto loaded = co_await Get<AssetsLoaderService>().LoadSceneAsync(
        Velmora::Assets::AddressableAssetReference(address), Velmora::Assets::SceneMode::Additive, memory, token);
    token.ThrowIfCancelled();
    if (!loaded.IsSuccess()) throw std::runtime_error("Loaded scene is invalid: " + address);
    // Stored before the root is checked, so that the next UnloadAsync also destroys a scene that
    // turned out to have no root.
    m_scene = *loaded.asset;
    m_memory = std::move(memory);
    auto* root = loaded.asset->Get<MetaSceneRoot>();
    if (!root) throw std::runtime_error("SceneRoot not found in scene " + loaded.asset->Name());
    co_return root;
}

Task<> AdditiveSceneLoader::UnloadAsync() {
    if (m_scene) m_scene->Destroy();
    m_memory.Release();
    co_return;
}

MetaSceneService::MetaSceneService(Engine::Container& services)
    : ServiceUser(services), m_isShown(Get<Engine::Frame>().Errors()), m_work(Services()) {}

Task<> MetaSceneService::Initialize() {
    // Subscribes before the first load, so that a scene change published during that load is not
    // missed.
    m_listening = m_store.Subscribe([this](const MetaState& state) {
        if (state.activeSceneId != m_currentSceneId) m_work.Run(LoadScene(state.activeSceneId));
    });
    return LoadScene(m_store.State()->activeSceneId);
}

Task<> MetaSceneService::LoadScene(std::string nextSceneId) {
    m_logger.Debug("{0}[scene_service] LoadScene '{1}'", LogTag, nextSceneId);
    m_loading.Cancel();
    // A cancelled source cannot serve the next load, so each load gets a fresh one.
    m_loading = Engine::CancellationSource();
    auto replaced = Replace(nextSceneId, m_loading.Token());
    // The outcome is read from the task afterwards: an error is logged, success records the scene,
    // and any other end does neither.
    co_await replaced.Settled();
    if (const auto error = replaced.Error()) {
        m_logger.Error("{0}[scene_service] LoadScene '{1}' Exception - {2}", LogTag, nextSceneId,
                       Velmora::Logging::LoggedError(error).Text());
    } else if (replaced.Status() == Engine::TaskStatus::Succeeded) {
        m_currentSceneId = nextSceneId;
        m_isShown.SetValue(true);
    }
}

Task<> MetaSceneService::Replace(std::string nextSceneId, CancellationToken token) {
    co_await Close(token);
    // A newer LoadScene may have cancelled this one while the old scene was closing.
    token.ThrowIfCancelled();
    m_logger.Debug("{0}[scene_service] CreateScene - sceneId: {1}", LogTag, nextSceneId);
    MetaSceneRoot* root = co_await m_loader.LoadAsync(nextSceneId, token);
    m_presenter = std::make_unique<SceneContentPresenter>(nextSceneId, *root->objectsOrchestrator, m_store, m_logger,
                                                          Get<Engine::Frame>().Errors());
    if (Get<Services::Configuration::IUiVariantConfig>().UseNewUI()) root->ShowDusk();
    co_await m_presenter->Initialize(std::move(token));
}

Task<> MetaSceneService::Close(CancellationToken token) {
    m_isShown.SetValue(false);
    if (m_presenter) {
        co_await m_presenter->HideAll(std::move(token));
        // The presenter holds a reference to the orchestrator inside the scene, so it must go
        // before UnloadAsync destroys that scene.
        m_presenter.reset();
    }
    co_await m_loader.UnloadAsync();
}

Task<> MetaSceneService::SyncScene(CancellationToken token) {
    if (m_presenter) co_await m_presenter->SyncScene(std::move(token));
}

void MetaSceneService::SyncSceneImmediately() {
    if (m_presenter) m_presenter->SyncSceneImmediately();
}

}
