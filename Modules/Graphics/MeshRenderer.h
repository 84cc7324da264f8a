#pragma once

#include "Engine/Drawing/Painter.h"
#include "Engine/Scene/Scene.h"
#include "Modules/Graphics/Material.h"
#include "Modules/Graphics/Mesh.h"

namespace Velmora::Graphics {

class MeshRenderer : public Engine::SceneRenderer {
public:
    using SceneRenderer::SceneRenderer;

    // Changes of the mesh take effect with the next frame, without another call.
    Graphics::Mesh mesh;
    // One material for each part of the mesh. Parts without a material are not drawn.
    std::vector<Engine::Handle<const Material>> materials;
    // Properties of this renderer only, which override those of the materials.
    PropertyBlock properties;

    const Material* SharedMaterial() const { return materials.empty() ? nullptr : materials.front().Get(); }

    void Draw(Engine::Drawing::Painter& painter) override;

    RECORD(MeshRenderer);

private:
    std::vector<Engine::Drawing::MeshVertex> m_vertices;
};

// Returns nullopt if the material's main texture is destroyed.
std::optional<Engine::Drawing::MeshLook> LookOf(const Material& material, const PropertyBlock& properties);

}
