#pragma once

#include "Engine/Math/Matrix3x2.h"

namespace Velmora::Isometric::inline Models {

// The matrix that scales a picture and then rotates it on an isometric floor. The picture is already drawn as it looks
// on the floor, so without a rotation it stays as it is. `squash` is the height of the floor on the screen relative to
// its width.
Engine::Matrix3x2 TurnOnFloor(float radians, float squash, Engine::Vector2 scale);

// A rotation and a scale that approximate a matrix, for objects that cannot be slanted.
struct TurnAndScale {
    float degrees = 0;
    Engine::Vector2 scale;
};
TurnAndScale WithoutSlant(const Engine::Matrix3x2& matrix);

}
