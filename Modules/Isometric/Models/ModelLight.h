#pragma once

#include "Engine/Math/Color.h"
#include "Engine/Math/Vector3.h"

namespace Velmora::Isometric::inline Models {

using Engine::Color;

struct ModelLight {
    Color top{1, 1, 1, 1};
    Color bottom{0.25f, 0.25f, 0.3f, 1};
    // The two visible sides, which face along the x and z axes.
    Color sideX{0.6f, 0.6f, 0.64f, 1};
    Color sideZ{0.8f, 0.8f, 0.83f, 1};

    // Highlights on the edges between a side and the top. They are strongest where the y component of the surface's
    // normal is `highlightPosition` (0 is horizontal, 1 is straight up), and fade out within `highlightWidth` around
    // that.
    Color highlightColorX{1, 1, 1, 1};
    float highlightStrengthX = 0.3f;
    Color highlightColorZ{1, 1, 1, 1};
    float highlightStrengthZ = 0.3f;
    float highlightPosition = 0.6f;
    float highlightWidth = 0.3f;

    // Light on the rim of a model. It is strongest where the angle between the surface's normal and the direction to
    // the viewer is `fresnelMaxAngle` (90 degrees is the outline), and fades out within `fresnelFalloff` degrees beyond
    // that. A larger `fresnelPower` makes the rim thinner. The colour of this light comes from the model's palette.
    float fresnelStrength = 0.5f;
    float fresnelPower = 3;
    float fresnelMaxAngle = 90;
    float fresnelFalloff = 20;
};

// The light on one point of a model. The point's colour is `paint * shade + highlight + fresnel * rim`. The colours
// `paint` and `fresnel` come from the model's palette.
struct ModelLit {
    Color shade;
    Color highlight;
    float rim = 0;
};

// Both directions have length 1.
ModelLit LightOn(const ModelLight& light, Engine::Vector3 normal, Engine::Vector3 toViewer);

}
