#pragma once

#include "Engine/Math/Matrix3x4.h"
#include "Engine/Objects/Object.h"

namespace Engine {

// From an object's own space to the world's, with its turn in space and its depth, which only sorts. `WorldMatrix` is what is
// seen of it. It is worked out at each call, so that other threads may ask for it while the world stands still.
Matrix3x4 WorldSpaceOf(const Object& object);
// The same where that of its parent is known already.
Matrix3x4 WorldSpaceOf(const Object& object, const Matrix3x4& parent);

}
