#pragma once

#include <map>

#include "Engine/Interface/Canvas.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Engine/Tasks/Task.h"
#include "Game/OldTown/Rules/ObjectKey.h"
#include "Modules/Logging/ILogger.h"

namespace Game::OldTown {

using Engine::CancellationToken;
using Engine::Task;

struct UnlockConditionsItem {
    std::string buildingId;
    int32_t requiredLevel = 0;
    RECORD(UnlockConditionsItem);
};

// A level of a building. The game reads prices and XP from the configuration, not from here.
class SceneObjectView : public Engine::Component {
public:
    std::string buildingId;
    int32_t level = 0;
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    std::vector<UnlockConditionsItem> unlockConditions;
    RECORD(SceneObjectView);

    virtual Task<> Initialize() = 0;
    virtual Task<> ShowAsync(CancellationToken token) = 0;
    virtual void ShowImmediate() = 0;
    virtual Task<> HideAsync(CancellationToken token) = 0;
    virtual void HideImmediate() = 0;
};

class DefaultSceneObjectView : public SceneObjectView {
public:
    explicit DefaultSceneObjectView(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Reference<Engine::CanvasGroup> sprite;
    RECORD(DefaultSceneObjectView);

    Task<> Initialize() override;
    Task<> ShowAsync(CancellationToken token) override;
    void ShowImmediate() override;
    Task<> HideAsync(CancellationToken token) override;
    void HideImmediate() override { Owner().SetActive(false); }

private:
    Task<> FadeAsync(float alpha, CancellationToken token);

    Engine::Tweens& m_tweens;
};

// Controls every SceneObjectView below its own object.
class DefaultSceneObjectsOrchestrator : public Engine::Component {
public:
    std::string sceneId;
    int32_t unlockXp = 0;    // not used by the game
    std::string configJson;  // not used by the game
    RECORD(DefaultSceneObjectsOrchestrator);

    // Hides all objects. Throws if two of them have the same key.
    Task<> Initialize(Velmora::Logging::IGlobalLogger& logger, CancellationToken token);
    // The functions that take a key log an error if the scene has no such object.
    void ShowObjectImmediately(const ObjectKey& key);
    Task<> ShowObject(ObjectKey key, CancellationToken token);
    void HideObjectImmediately(const ObjectKey& key);
    Task<> HideObject(ObjectKey key, CancellationToken token);
    Task<> HideAll(bool immediate, CancellationToken token);

    void CollectAllSceneObjects();

private:
    SceneObjectView* Find(const ObjectKey& key, const char* operation) const;

    std::vector<Engine::Handle<SceneObjectView>> m_objects;
    std::map<ObjectKey, Engine::Handle<SceneObjectView>> m_byKey;
    Velmora::Logging::IGlobalLogger* m_logger = nullptr;
};

class MetaSceneRoot : public Engine::Component {
public:
    Engine::Reference<DefaultSceneObjectsOrchestrator> objectsOrchestrator;
    RECORD(MetaSceneRoot);

    // For the new UI: shows the objects with the name "Evening" and tints all others.
    void ShowDusk();
};

class DisableOnPlayComponent : public Engine::Component {
public:
    Engine::Reference<Engine::Component> target;
    RECORD(DisableOnPlayComponent);

protected:
    void OnAwake() override {
        if (target) target->SetEnabled(false);
    }
};

}
