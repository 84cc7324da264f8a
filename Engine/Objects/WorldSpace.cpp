#include "Engine/Objects/WorldSpace.h"

namespace Engine {

Matrix3x4 WorldSpaceOf(const Object& object) {
    return WorldSpaceOf(object, object.Parent() ? WorldSpaceOf(*object.Parent()) : Matrix3x4());
}

Matrix3x4 WorldSpaceOf(const Object& object, const Matrix3x4& parent) {
    const auto local = Matrix3x4::Place(object.Position(), object.Rotation(), object.Scale());
    Matrix3x4 space = parent * local;
    const Vector2 flat = parent.Flat() * local.position.Flat();
    space.position = {flat.x, flat.y, parent.position.z + local.position.z};
    return space;
}

}
