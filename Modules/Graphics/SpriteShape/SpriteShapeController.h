#pragma once

#include "Modules/Graphics/MeshRenderer.h"
#include "Modules/Graphics/SharedGraphics.h"
#include "Modules/Graphics/SpriteShape/ShapeGeometry.h"

namespace Velmora::Graphics::inline SpriteShape {

class SpriteShapeController;

// Sees what a controller generates before it is used, and may change it.
class IGeometryModifier {
public:
    // Another number has the controller generate anew.
    virtual int32_t GetVersion() const = 0;
    virtual void Modify(const SpriteShapeController& controller, ShapeGeometry& geometry) = 0;

protected:
    ~IGeometryModifier() = default;
};

// Draws the shape of the controller on its object.
class SpriteShapeRenderer : public MeshRenderer {
public:
    using MeshRenderer::MeshRenderer;

    Color color;
    // A clip has changed it.
    void AfterLoad() {
        for (MeshPoint& point : mesh.points) point.color = EightBit(color);
    }

    void Show(const ShapeGeometry& shape, const ShapeTextures& from, MaterialStorage& storage);

    RECORD(SpriteShapeRenderer);
};

// A path, a fence or a shore: pictures that repeat along a line, and another that fills what it surrounds.
class SpriteShapeController : public Engine::Component {
public:
    SpriteShapeController(Engine::Scene& scene, SharedGraphics& graphics) : m_scene(scene), m_graphics(graphics) {}

    Graphics::Spline spline;
    // Its pictures, as SpriteShapeProfile has them, with the same edge all along the line. A `profile` counts before them.
    std::string fill;
    std::string edge;
    std::string outerCorner;
    std::string innerCorner;
    std::optional<SpriteShapeProfile> profile;

    SpriteShapeProfile Profile() const;

    // They have to leave before they end.
    std::vector<IGeometryModifier*> modifiers;

    // Generates the shape now if that would give another one than the last time.
    void GenerateNow();
    // A member has changed.
    void AfterLoad();

    RECORD(SpriteShapeController);

protected:
    void OnEnable() override;
    void OnDisable() override { m_atlasesChanged.End(); }

private:
    Engine::Scene& m_scene;
    SharedGraphics& m_graphics;
    // Of the last shape; none if its members have changed since.
    std::optional<std::vector<int32_t>> m_versions;
    Engine::Subscription m_atlasesChanged;
};

}
