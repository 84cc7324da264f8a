#pragma once

#include "Engine/Math/Matrix3x2.h"

namespace Velmora::Isometric::inline Models {

// How a flat picture on an isometric floor looks when it is turned there by so many radians: `squash` is how much lower than
// wide the floor is seen, and 1 turns the picture as on a table. It is scaled first.
Engine::Matrix3x2 TurnOnFloor(float radians, float squash, Engine::Vector2 scale);

// A turn and a scale that give a round picture the same shape, for what cannot be slanted. Other pictures come out as little
// turned as they can be.
struct TurnAndScale {
    float degrees = 0;
    Engine::Vector2 scale;
};
TurnAndScale WithoutSlant(const Engine::Matrix3x2& matrix);

}
