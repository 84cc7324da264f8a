#pragma once

#include "Engine/Math/Matrix3x4.h"
#include "Engine/Objects/Object.h"

namespace Engine {

// The transformation from an object's own space to world space, with its 3D rotation and its depth.
// `Object::WorldMatrix` is the flat version that is drawn. Nothing is cached, so other threads may call this while no
// object moves.
Matrix3x4 WorldSpaceOf(const Object& object);
// Faster if the transformation of the parent is already known.
Matrix3x4 WorldSpaceOf(const Object& object, const Matrix3x4& parent);

}
