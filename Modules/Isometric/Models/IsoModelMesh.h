#pragma once

#include "Modules/Graphics/MeshRenderer.h"

namespace Velmora::Isometric::inline Models {

// Draws a mesh in space as it stands on an isometric floor. Its `IsoModelRenderer` says how it looks.
class IsoModelMesh : public Graphics::MeshRenderer {
public:
    using MeshRenderer::MeshRenderer;

    void Draw(Engine::Drawing::Painter& painter) override;
    // What it covers, wherever its model reaches.
    Engine::Rect WorldBounds() const;

    RECORD(IsoModelMesh);
};

}
