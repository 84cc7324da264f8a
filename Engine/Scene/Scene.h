#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Engine/Objects/Component.h"

namespace Engine::Drawing {
class Painter;
struct Sprite;
}

namespace Engine {

class Camera;
class SceneRenderer;
class SortingGroup;
class Sorted;

class ISpriteSource {
public:
    virtual ~ISpriteSource() = default;
    // Null if there is no sprite with this name.
    virtual const Drawing::Sprite* FindSprite(std::string_view name) const = 0;
};

// Draws the objects of the world from back to front. They are sorted by layer, then by order in the layer, then by z
// relative to their parent (lower is nearer), and then by age (newer is nearer).
class Scene {
public:
    Scene(std::vector<std::string> layers, const ISpriteSource& sprites) : m_layers(std::move(layers)), m_sprites(sprites) {}

    // Index of a layer. Layers are sorted from back to front. Throws std::logic_error if the name is unknown.
    int Layer(std::string_view name) const;
    const ISpriteSource& Sprites() const { return m_sprites; }

    void Draw(Drawing::Painter& painter, const Camera& camera);

private:
    friend class Sorted;
    friend class SortingGroup;

    void Sort();
    static void Sort(std::vector<Sorted*>& members);
    static void Draw(Drawing::Painter& painter, const std::vector<Sorted*>& members);

    std::vector<std::string> m_layers;
    const ISpriteSource& m_sprites;

    std::vector<Sorted*> m_all;
    std::unordered_map<const Object*, SortingGroup*> m_groups;
    std::vector<Sorted*> m_outermost;
    bool m_hasTreeChanged = false;
    uint32_t m_lastAge = 0;
};

// Base of components that have a position in the drawing order.
class Sorted : public Component {
public:
    explicit Sorted(Engine::Scene& scene) : m_scene(scene), m_age(++scene.m_lastAge) {}

    std::string layer = "Default";
    int32_t order = 0;

    // Assigning `layer` directly has no effect until the component becomes active again.
    void SetLayer(std::string_view name);
    Engine::Scene& Scene() const { return m_scene; }

    RECORD(Sorted);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnParentChanged() override { m_scene.m_hasTreeChanged = true; }

private:
    friend class Engine::Scene;

    Engine::Scene& m_scene;
    uint32_t m_age;
    int m_layer = 0;
};

// Draws its object and all descendants together, at one position in the drawing order.
class SortingGroup : public Sorted {
public:
    using Sorted::Sorted;

    // Whether this group is sorted at the top level, even if it is inside another group.
    bool sortAtRoot = false;

    RECORD(SortingGroup);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Engine::Scene;
    std::vector<Sorted*> m_members;
};

class SceneRenderer : public Sorted {
public:
    using Sorted::Sorted;
    virtual void Draw(Drawing::Painter& painter) = 0;
};

}
