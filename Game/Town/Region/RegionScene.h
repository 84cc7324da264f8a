#pragma once

#include <vector>

#include "Engine/Interface/Graphic.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Modules/FeatureAssets/FeatureType.h"

namespace Game::Town {

// The record in the bundle of a downloaded region.
struct RegionSceneAsset {
    Velmora::FeatureAssets::SceneReference scene;
    RECORD(RegionSceneAsset);
};

// A building of a region, made from the template Town/Object. `steps` has one child for each look of the building while
// it is built. Child "0" is the empty ground, and the last child is the finished building.
class RegionObject : public Engine::Component {
public:
    std::string objectId;
    Engine::Reference<Engine::Object> steps;
    Engine::Reference<Engine::Animator> animator;
    RECORD(RegionObject);

    const Engine::Object& Top() const;
    // Shows the look after `step` of `stepsInAll` steps. A finished building always has the last look, even if the
    // scene has more looks than steps. An update can add looks, but a region that the player has entered keeps its
    // steps.
    void ShowStep(int32_t step, int32_t stepsInAll);
    Engine::Task<> PlayBuildAsync(int32_t step, int32_t stepsInAll, Engine::CancellationToken token);

private:
    Engine::Object& Look() const { return *steps->Children()[m_look]; }
    size_t LookAfter(int32_t step, int32_t stepsInAll) const;
    void Show(size_t look);

    size_t m_look = 0;
};

// The root of a region's scene. Hidden until SetVisible is called.
class MetaSceneRoot : public Engine::Component {
public:
    explicit MetaSceneRoot(Engine::Tweens& tweens) : m_tweens(tweens) {}

    std::string regionId;
    Engine::Reference<Engine::Object> view;  // everything visible in the region
    Engine::Reference<Engine::Object> fireworks;
    RECORD(MetaSceneRoot);

    void SetVisible(bool isVisible) { view->SetActive(isVisible); }
    RegionObject* Find(std::string_view objectId) const;

    Engine::Task<> ZoomInAsync(const RegionObject& object, Engine::CancellationToken token);
    Engine::Task<> ZoomOutAsync(Engine::CancellationToken token);

    // Shows the region at dusk with lit windows. In the new UI, a region looks like this until it is completed.
    void ShowDusk();
    // Lets evening fall over a completed region. Objects with the names "Light" and "Evening" appear, unless ShowDusk has
    // already shown them.
    Engine::Task<> PlayEveningAsync(Engine::CancellationToken token);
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
