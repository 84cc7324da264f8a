#pragma once

#include "Engine/Events/Signal.h"
#include "Modules/Graphics/MeshRenderer.h"

namespace Velmora::Graphics {

// Makes a mesh that others on its object may change: see PatchableMeshBehaviour.
class IPatchableMeshRenderer {
public:
    // Fired whenever the mesh has been made anew, with its materials, and before anything draws it.
    Engine::Signal<Mesh&> MeshRebuilt;

    // What draws the mesh, and has it. The mesh is empty before it is first made.
    virtual MeshRenderer& Renderer() = 0;

protected:
    ~IPatchableMeshRenderer() = default;
};

}
