/*
 * Connects a behaviour to the mesh builder on its object. While attached, each rebuild runs
 * OnBaseMeshRebuilt and then ApplyPatch; attaching twice does not subscribe twice.
 */
#include "Modules/Graphics/PatchableMeshBehaviour.h"

#include "Engine/Objects/Object.h"

namespace Velmora::Graphics {

void PatchableMeshBehaviour::EnsureAttached() {
    if (m_patchable) return;
    m_patchable = Owner().Get<IPatchableMeshRenderer>();
    if (!m_patchable) return;
    m_rebuilt = m_patchable->MeshRebuilt.Subscribe([this](Mesh& mesh) {
        OnBaseMeshRebuilt(mesh);
        ApplyPatch();
    });
    OnPatchableAttached(*m_patchable);
}

void PatchableMeshBehaviour::Detach() {
    if (!m_patchable) return;
    m_rebuilt.End();
    // Patchable() is already null when this hook runs, so overrides must use their argument.
    OnPatchableDetached(*std::exchange(m_patchable, nullptr));
}

}
