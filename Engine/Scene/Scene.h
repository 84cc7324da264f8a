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

// Sprites by their name, as the atlases have them.
class ISpriteSource {
public:
    virtual ~ISpriteSource() = default;
    // Null if there is none of that name.
    virtual const Drawing::Sprite* FindSprite(std::string_view name) const = 0;
};

// What is drawn of the world, from the back to the front: by layer, then by order in the layer, then by depth (z, which
// is less for what is nearer), and then by age, so that nothing ever changes places for no reason. A sorting group is
// sorted as one thing, and its contents among themselves.
class Scene {
public:
    Scene(std::vector<std::string> layers, const ISpriteSource& sprites) : m_layers(std::move(layers)), m_sprites(sprites) {}

    // Layers are named from the back to the front. An unknown name is an error of ours.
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

// What has a place in the order of drawing.
class Sorted : public Component {
public:
    explicit Sorted(Engine::Scene& scene) : m_scene(scene), m_age(++scene.m_lastAge) {}

    std::string layer = "Default";
    int32_t order = 0;

    // Changes the layer while the object is in use.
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

// Everything on this object and below it is drawn together, in one place of the order.
class SortingGroup : public Sorted {
public:
    using Sorted::Sorted;

    // Takes its place among the outermost things, also when it stands inside another group.
    bool sortAtRoot = false;

    RECORD(SortingGroup);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Engine::Scene;
    std::vector<Sorted*> m_members;
};

// Something to be seen.
class SceneRenderer : public Sorted {
public:
    using Sorted::Sorted;
    virtual void Draw(Drawing::Painter& painter) = 0;
};

}
