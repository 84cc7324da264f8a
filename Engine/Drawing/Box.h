#pragma once

#include "Engine/Drawing/Blend.h"
#include "Engine/Math/Color.h"

namespace Engine::Drawing {

struct BoxLook {
    Color top;
    Color bottom;
    float radius = 0;
    // Width of the soft edge, for shadows. Half of it lies outside the box.
    float blur = 0;
    Blend blend = Blend::Normal;

    BoxLook(Color color, float radius, float blur = 0) : top(color), bottom(color), radius(radius), blur(blur) {}
    BoxLook(Color top, Color bottom, float radius) : top(top), bottom(bottom), radius(radius) {}
};

}
