#pragma once

#include "Modules/Graphics/MeshRenderer.h"

namespace Velmora::Isometric::inline Models {

// Draws a three-dimensional mesh on an isometric floor. The `IsoModelRenderer` of the same object sets its appearance.
class IsoModelMesh : public Graphics::MeshRenderer {
public:
    using MeshRenderer::MeshRenderer;

    void Draw(Engine::Drawing::Painter& painter) override;
    Engine::Rect WorldBounds() const;

    RECORD(IsoModelMesh);
};

}
