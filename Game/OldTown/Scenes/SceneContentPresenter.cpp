/*
 * Brings the visible objects of one scene in line with the purchases in the store. Initialize
 * hides everything and then shows at once what is already bought. After that, OnMetaChanged only
 * remembers the latest published scene, and a sync call compares it with m_shown and shows or
 * hides the differences, either immediately or one object after another.
 */
#include "Game/OldTown/Scenes/SceneContentPresenter.h"

#include <stdexcept>

#include "Game/OldTown/MetaService.h"
#include "Modules/Logging/Fill.h"

namespace Game::OldTown {

using Velmora::Logging::Fill;

SceneContentPresenter::SceneContentPresenter(std::string sceneId, DefaultSceneObjectsOrchestrator& objects,
                                             IMetaStore& store, Velmora::Logging::IGlobalLogger& logger,
                                             const Engine::ErrorReporter& errors)
    : m_sceneId(std::move(sceneId)), m_objects(objects), m_store(store), m_logger(logger), m_work(errors) {}

Task<> SceneContentPresenter::Initialize(CancellationToken token) {
    m_listening = m_store.Subscribe([this](const MetaState& state) { OnMetaChanged(state); });
    const auto state = m_store.State();
    const SceneState* scene = state ? state->FindScene(m_sceneId) : nullptr;
    if (!scene) throw std::runtime_error(Fill("scene '{0}' not found.", {m_sceneId}));
    if (m_objects.sceneId != m_sceneId) {
        throw std::runtime_error(
            Fill("required sceneId: '{0}' doesn't correspond loaded sceneId: '{1}'.", {m_sceneId, m_objects.sceneId}));
    }
    // Must come before the sync: it hides all objects, which is the state that an empty m_shown
    // stands for.
    co_await m_objects.Initialize(m_logger, token);
    co_await Sync(*scene, true, std::move(token));
}

void SceneContentPresenter::OnMetaChanged(const MetaState& state) {
    const SceneState* scene = state.FindScene(m_sceneId);
    if (!scene) throw std::runtime_error(Fill("Scene {0} not found.", {m_sceneId}));
    // Overwrites the previous state, so two purchases published before a sync are both handled in
    // one pass.
    m_changed = *scene;
}

Task<> SceneContentPresenter::SyncScene(CancellationToken token) {
    // The work belongs to this presenter, so that it ends with the scene.
    if (m_changed) co_await m_work.Join(Sync(*m_changed, false, std::move(token)));
}

void SceneContentPresenter::SyncSceneImmediately() {
    if (m_changed) m_work.Run(Sync(*m_changed, true, {}));
}

// Takes the scene by value, because OnMetaChanged can replace m_changed while this coroutine waits
// for an animation.
Task<> SceneContentPresenter::Sync(SceneState scene, bool immediate, CancellationToken token) {
    if (scene.sceneId != m_sceneId) {
        m_logger.Error("{0}[scene_content] SyncScene Failed - input sceneId '{1}' is not equal actual sceneId '{2}'", LogTag,
                       scene.sceneId, m_sceneId);
        co_return;
    }
    m_logger.Debug("{0}[scene_content] SyncScene - sceneId: {1}, immediate: {2}", LogTag, scene.sceneId, immediate);
    for (const ObjectState& object : scene.objects) {
        // A new key starts as false, meaning hidden. An object that is not purchased is then
        // skipped, and a purchased one is shown. The reference survives the waits below, since map
        // entries do not move when others are added.
        bool& isShown = m_shown[object.key];
        if (isShown == object.purchased) continue;
        if (object.purchased) {
            immediate ? m_objects.ShowObjectImmediately(object.key) : co_await m_objects.ShowObject(object.key, token);
        } else {
            immediate ? m_objects.HideObjectImmediately(object.key) : co_await m_objects.HideObject(object.key, token);
        }
        // Set only after the animation has ended, so an object whose animation was cancelled is
        // tried again by the next sync.
        isShown = object.purchased;
    }
}

}
