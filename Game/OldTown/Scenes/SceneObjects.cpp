/*
 * Shows and hides the building objects of a loaded scene, at once or with a fade.
 * DefaultSceneObjectsOrchestrator gathers the views below its own object and indexes them by
 * scene, building and level, and its keyed functions look a view up there and pass the request on.
 * Its Initialize has to run first, since it fills the index and sets the logger that Find uses for
 * unknown keys. MetaSceneRoot gives access to the orchestrator and can recolour the scene.
 */
#include "Game/OldTown/Scenes/SceneObjects.h"

#include <stdexcept>

#include "Engine/Interface/Graphic.h"
#include "Engine/Movement/Properties.h"
#include "Engine/Tasks/Together.h"

namespace Game::OldTown {

RECORD_MEMBERS(UnlockConditionsItem, "Game.OldTown.UnlockConditionsItem", buildingId, requiredLevel)
RECORD_MEMBERS(SceneObjectView, "Game.OldTown.SceneObjectView", buildingId, level, costStars, rewardXp, unlockConditions)
RECORD_MEMBERS_OF(DefaultSceneObjectView, SceneObjectView, "Game.OldTown.DefaultSceneObjectView", sprite)
RECORD_MEMBERS(DefaultSceneObjectsOrchestrator, "Game.OldTown.DefaultSceneObjectsOrchestrator", sceneId, unlockXp,
               configJson)
RECORD_MEMBERS(MetaSceneRoot, "Game.OldTown.MetaSceneRoot", objectsOrchestrator)
RECORD_MEMBERS(DisableOnPlayComponent, "Game.OldTown.DisableOnPlayComponent", target)

Task<> DefaultSceneObjectView::Initialize() {
    HideImmediate();
    co_return;
}

void DefaultSceneObjectView::ShowImmediate() {
    Owner().SetActive(true);
    sprite->alpha = 1;
}

Task<> DefaultSceneObjectView::ShowAsync(CancellationToken token) {
    ShowImmediate();
    // ShowImmediate has activated the object at full alpha, so the alpha goes back to 0 to give
    // the fade its starting point.
    sprite->alpha = 0;
    co_await FadeAsync(1, std::move(token));
}

Task<> DefaultSceneObjectView::HideAsync(CancellationToken token) {
    co_await FadeAsync(0, std::move(token));
    // The object stays active until the fade is over, or there would be nothing to see. If the
    // fade is cancelled, FadeAsync throws and this line is not reached.
    HideImmediate();
}

Task<> DefaultSceneObjectView::FadeAsync(float alpha, CancellationToken token) {
    constexpr float Seconds = 1;
    co_await m_tweens.To(Engine::MemberOf(*sprite, &Engine::CanvasGroup::alpha), alpha, Seconds).Ended(token);
    // Turns a cancelled fade into an exception, so that callers do not take it for a finished one.
    token.ThrowIfCancelled();
}

Task<> DefaultSceneObjectsOrchestrator::Initialize(Velmora::Logging::IGlobalLogger& logger, CancellationToken) {
    // Clearing the index here and the list in CollectAllSceneObjects lets Initialize run again
    // without reporting its own earlier keys as duplicates.
    m_byKey.clear();
    CollectAllSceneObjects();
    for (const auto& object : m_objects) {
        const ObjectKey key{sceneId, object->buildingId, object->level};
        // emplace inserts nothing if the key exists, and its second result is then false.
        if (!m_byKey.emplace(key, object).second) throw std::logic_error("two scene objects have the key " + ToString(key));
    }
    m_logger = &logger;
    std::vector<Task<>> started;
    for (const auto& object : m_objects) started.push_back(object->Initialize());
    co_await Engine::AllOf(std::move(started));
}

void DefaultSceneObjectsOrchestrator::CollectAllSceneObjects() {
    m_objects.clear();
    for (SceneObjectView* object : Owner().GetAll<SceneObjectView>()) m_objects.push_back(*object);
}

SceneObjectView* DefaultSceneObjectsOrchestrator::Find(const ObjectKey& key, const char* operation) const {
    const auto found = m_byKey.find(key);
    if (found != m_byKey.end()) return found->second.Get();
    m_logger->Error("{0} {1} Failed - SceneObjectView not found: {2}", "[meta]", operation, ToString(key));
    return nullptr;
}

void DefaultSceneObjectsOrchestrator::ShowObjectImmediately(const ObjectKey& key) {
    if (auto* object = Find(key, "ShowObject")) object->ShowImmediate();
}
// The key is a copy owned by the coroutine, so it does not depend on the caller's variable.
Task<> DefaultSceneObjectsOrchestrator::ShowObject(ObjectKey key, CancellationToken token) {
    if (auto* object = Find(key, "ShowObject")) co_await object->ShowAsync(std::move(token));
}
void DefaultSceneObjectsOrchestrator::HideObjectImmediately(const ObjectKey& key) {
    if (auto* object = Find(key, "HideObject")) object->HideImmediate();
}
Task<> DefaultSceneObjectsOrchestrator::HideObject(ObjectKey key, CancellationToken token) {
    if (auto* object = Find(key, "HideObject")) co_await object->HideAsync(std::move(token));
}

Task<> DefaultSceneObjectsOrchestrator::HideAll(bool immediate, CancellationToken token) {
    std::vector<Task<>> started;
    for (const auto& object : m_objects) {
        // Skips handles whose view no longer exists.
        if (!object) continue;
        if (immediate) {
            object->HideImmediate();
        } else {
            started.push_back(object->HideAsync(token));
        }
    }
    // When hiding immediately, the list is empty and there is nothing to wait for. Otherwise all
    // fades run together.
    co_await Engine::AllOf(std::move(started));
}

void MetaSceneRoot::ShowDusk() {
    Owner().ForEach<Engine::Graphic>([](Engine::Graphic& graphic) {
        if (graphic.Owner().Name() == "Evening") {
            graphic.Owner().SetActive(true);
        } else {
            // Multiplies the current colour, so a second call would tint the scene again. Replace
            // calls this at most once for each loaded scene.
            graphic.color = graphic.color * Engine::Color::Hex(0xDCC4F0);
        }
    });
}

}
