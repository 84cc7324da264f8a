#pragma once

#include "Modules/Graphics/IPatchableMeshRenderer.h"

namespace Velmora::Graphics {

// Changes the mesh or materials of another component on its object, each time that component has rebuilt them.
class PatchableMeshBehaviour : public Engine::Component {
public:
    // Applies the change again. Called after a template has set the members, but not after an animation clip has
    // changed a number or a colour.
    void AfterLoad() {
        if (IsActive()) Apply();
    }

protected:
    void OnEnable() override { Apply(); }
    void OnDisable() override { Detach(); }

    // The component that builds the mesh. Null if the object has none, and while this component is disabled.
    IPatchableMeshRenderer* Patchable() const { return m_patchable; }
    void EnsureAttached();
    void Detach();

    virtual void ApplyPatch() = 0;
    virtual void OnPatchableAttached(IPatchableMeshRenderer&) {}
    virtual void OnPatchableDetached(IPatchableMeshRenderer&) {}
    // Called when the mesh was rebuilt, before ApplyPatch.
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
