#pragma once

#include "Engine/Drawing/Painter.h"
#include "Engine/Scene/Scene.h"
#include "Modules/Graphics/Material.h"
#include "Modules/Graphics/Mesh.h"

namespace Velmora::Graphics {

// Draws a mesh at its object's place. What can be seen of it follows every change of the mesh, without a further call.
class MeshRenderer : public Engine::SceneRenderer {
public:
    using SceneRenderer::SceneRenderer;

    Graphics::Mesh mesh;
    // One for each part of the mesh. A part without one is not seen.
    std::vector<Engine::Handle<const Material>> materials;
    // What only this renderer draws differently.
    PropertyBlock properties;

    // The first of them, or null.
    const Material* SharedMaterial() const { return materials.empty() ? nullptr : materials.front().Get(); }

    void Draw(Engine::Drawing::Painter& painter) override;

    RECORD(MeshRenderer);

private:
    std::vector<Engine::Drawing::MeshVertex> m_vertices;
};

// How a part of a mesh is drawn with a material, where the properties of its renderer count first. None if its texture is
// gone.
std::optional<Engine::Drawing::MeshLook> LookOf(const Material& material, const PropertyBlock& properties);

}
