#pragma once

#include "Modules/Graphics/MeshRenderer.h"
#include "Modules/Graphics/SharedGraphics.h"
#include "Modules/Graphics/SpriteShape/ShapeGeometry.h"

namespace Velmora::Graphics::inline SpriteShape {

class SpriteShapeController;

// Gets the geometry that a controller has generated, and can change it before it is drawn.
class IGeometryModifier {
public:
    // GenerateNow generates the shape again if this number has changed.
    virtual int32_t GetVersion() const = 0;
    virtual void Modify(const SpriteShapeController& controller, ShapeGeometry& geometry) = 0;

protected:
    ~IGeometryModifier() = default;
};

// Draws the shape that the SpriteShapeController on the same object has generated.
class SpriteShapeRenderer : public MeshRenderer {
public:
    using MeshRenderer::MeshRenderer;

    Color color;
    // Call this after changing `color`.
    void AfterLoad() {
        for (MeshPoint& point : mesh.points) point.color = EightBit(color);
    }

    void Show(const ShapeGeometry& shape, const ShapeTextures& from, MaterialStorage& storage);

    RECORD(SpriteShapeRenderer);
};

// A path, a fence or a shore: sprites that repeat along a line, and another sprite that fills the area inside.
class SpriteShapeController : public Engine::Component {
public:
    SpriteShapeController(Engine::Scene& scene, SharedGraphics& graphics) : m_scene(scene), m_graphics(graphics) {}

    Graphics::Spline spline;
    // Names of the sprites; see SpriteShapeProfile. `edge` is used along the whole line, in all directions. If
    // `profile` is set, it replaces these names.
    std::string fill;
    std::string edge;
    std::string outerCorner;
    std::string innerCorner;
    std::optional<SpriteShapeProfile> profile;

    SpriteShapeProfile Profile() const;

    // Modifiers must remove themselves before they are destroyed.
    std::vector<IGeometryModifier*> modifiers;

    // Generates the shape if the modifiers have changed or AfterLoad was called since the last time.
    void GenerateNow();
    // Call this after changing members in code. Templates and clips call it themselves.
    void AfterLoad();

    RECORD(SpriteShapeController);

protected:
    void OnEnable() override;
    void OnDisable() override { m_atlasesChanged.End(); }

private:
    Engine::Scene& m_scene;
    SharedGraphics& m_graphics;
    // Versions of the modifiers when the shape was last generated. Nullopt if the shape must be generated again.
    std::optional<std::vector<int32_t>> m_versions;
    Engine::Subscription m_atlasesChanged;
};

}
