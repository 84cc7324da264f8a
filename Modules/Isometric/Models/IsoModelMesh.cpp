#include "Modules/Isometric/Models/IsoModelMesh.h"

#include "Engine/Objects/WorldSpace.h"
#include "Modules/Isometric/Models/ModelShader.h"

namespace Velmora::Isometric::inline Models {

RECORD_MEMBERS_OF(IsoModelMesh, MeshRenderer, "IsoModelMesh")

void IsoModelMesh::Draw(Engine::Drawing::Painter& painter) {
    const auto model = Shade(mesh, WorldSpaceOf(Owner()), ReadLook(properties));
    painter.Draw(model.vertices, model.indices, Engine::Matrix3x2::Move(Owner().WorldPosition()), {});
}

Engine::Rect IsoModelMesh::WorldBounds() const {
    return BoundsOf(mesh, WorldSpaceOf(Owner()), ReadLook(properties)).Moved(Owner().WorldPosition());
}

}
