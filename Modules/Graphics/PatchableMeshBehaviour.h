#pragma once

#include "Modules/Graphics/IPatchableMeshRenderer.h"

namespace Velmora::Graphics {

// Changes the mesh that another component of its object makes, or its materials, each time it is made anew. It also stands
// on objects where nothing makes one.
class PatchableMeshBehaviour : public Engine::Component {
public:
    // Does its change again. A template or clip has changed members.
    void AfterLoad() {
        if (IsActive()) Apply();
    }

protected:
    void OnEnable() override { Apply(); }
    void OnDisable() override { Detach(); }

    // The one that makes the mesh, or null.
    IPatchableMeshRenderer* Patchable() const { return m_patchable; }
    // Looks for it if there was none.
    void EnsureAttached();
    void Detach();

    virtual void ApplyPatch() = 0;
    virtual void OnPatchableAttached(IPatchableMeshRenderer&) {}
    virtual void OnPatchableDetached(IPatchableMeshRenderer&) {}
    // Comes before ApplyPatch.
    virtual void OnBaseMeshRebuilt(Mesh&) {}

    void Apply() {
        EnsureAttached();
        ApplyPatch();
    }

private:
    IPatchableMeshRenderer* m_patchable = nullptr;
    Engine::Subscription m_rebuilt;
};

}
