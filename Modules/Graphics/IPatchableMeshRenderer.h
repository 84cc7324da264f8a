#pragma once

#include "Engine/Events/Signal.h"
#include "Modules/Graphics/MeshRenderer.h"

namespace Velmora::Graphics {

// Builds a mesh that other components of its object can change; see PatchableMeshBehaviour.
class IPatchableMeshRenderer {
public:
    // Fired after the mesh and its materials have been rebuilt, and before the mesh is drawn.
    Engine::Signal<Mesh&> MeshRebuilt;

    virtual MeshRenderer& Renderer() = 0;

protected:
    ~IPatchableMeshRenderer() = default;
};

}
