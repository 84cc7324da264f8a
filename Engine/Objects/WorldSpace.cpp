#include "Engine/Objects/WorldSpace.h"

namespace Engine {

Matrix3x4 WorldSpaceOf(const Object& object) {
    const auto local = Matrix3x4::Place(object.Position(), object.Rotation(), object.Scale());
    if (!object.Parent()) return local;
    const Matrix3x4 parent = WorldSpaceOf(*object.Parent());
    Matrix3x4 space = parent * local;
    const Vector2 flat = parent.Flat() * local.position.Flat();
    space.position = {flat.x, flat.y, parent.position.z + local.position.z};
    return space;
}

}
