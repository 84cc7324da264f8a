#pragma once

#include <vector>

#include "Engine/Interface/Graphic.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Modules/FeatureAssets/FeatureType.h"

// What is seen of a region: a template that is loaded as a scene, behind the windows.
namespace Game::Town {

// A region that is downloaded.
struct RegionSceneAsset {
    Velmora::FeatureAssets::SceneReference scene;
    RECORD(RegionSceneAsset);
};

// A building of a region, on Town/Object. Below "steps" stands a look for each step, and "0" is the empty ground.
class RegionObject : public Engine::Component {
public:
    std::string objectId;
    Engine::Reference<Engine::Object> steps;
    Engine::Reference<Engine::Animator> animator;
    RECORD(RegionObject);

    // Where bubbles point and stars land.
    const Engine::Object& Top() const;
    // Shows the look after `step` of `stepsInAll`. A finished building has the last look, even if there are more looks than steps:
    // a region keeps the steps that it had when the player began it.
    void ShowStep(int32_t step, int32_t stepsInAll);
    // The same, with an animation.
    Engine::Task<> PlayBuildAsync(int32_t step, int32_t stepsInAll, Engine::CancellationToken token);

private:
    Engine::Object& Look() const { return *steps->Children()[m_look]; }
    size_t LookAfter(int32_t step, int32_t stepsInAll) const;
    void Show(size_t look);

    size_t m_look = 0;
};

// The outermost object of such a scene. It is not seen before somebody shows it.
class MetaSceneRoot : public Engine::Component {
public:
    explicit MetaSceneRoot(Engine::Tweens& tweens) : m_tweens(tweens) {}

    std::string regionId;
    Engine::Reference<Engine::Object> view;       // all that is seen
    Engine::Reference<Engine::Object> fireworks;  // over a finished region
    RECORD(MetaSceneRoot);

    void SetVisible(bool isVisible) { view->SetActive(isVisible); }
    // Null if the scene has none of that name.
    RegionObject* Find(std::string_view objectId) const;

    // Brings an object near, and goes back to where all is seen.
    Engine::Task<> LookAtAsync(const RegionObject& object, Engine::CancellationToken token);
    Engine::Task<> LookAtAllAsync(Engine::CancellationToken token);

    // In the evening look of the game the sun sets while the player still builds, and there is light in the windows.
    void StandAtDusk();
    // Evening over a finished region: what is called "Light" goes on, one after another, and "Evening" is seen only then.
    Engine::Task<> FallEveningAsync(Engine::CancellationToken token);
    void SetEvening() { ShowEvening(EveningSeconds()); }

protected:
    void OnAwake() override;

private:
    struct Lit {
        Engine::Handle<Engine::Graphic> graphic;
        Engine::Color color;  // by day
    };
    Engine::Task<> MoveViewAsync(Engine::Vector2 offset, float scale, Engine::CancellationToken token);
    float EveningSeconds() const;
    void ShowEvening(float seconds);

    Engine::Tweens& m_tweens;
    std::vector<Lit> m_land;
    std::vector<Lit> m_lights;
    std::vector<Lit> m_sky;
    bool m_isDusk = false;
};

}
