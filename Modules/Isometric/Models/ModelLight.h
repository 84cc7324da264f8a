#pragma once

#include "Engine/Math/Color.h"
#include "Engine/Math/Vector3.h"

namespace Velmora::Isometric::inline Models {

using Engine::Color;

// How models are lit: each way that a surface can face has its own colour, as on a paper model that was painted by hand.
struct ModelLight {
    Color top{1, 1, 1, 1};
    Color bottom{0.25f, 0.25f, 0.3f, 1};
    // The two sides that are seen, facing along the x and the z axis.
    Color sideX{0.6f, 0.6f, 0.64f, 1};
    Color sideZ{0.8f, 0.8f, 0.83f, 1};

    // What is added where an edge between a side and the top catches the light: most where the surface looks so far up (0 is
    // straight ahead, 1 straight up), and less and less within the width around that.
    Color highlightColorX{1, 1, 1, 1};
    float highlightStrengthX = 0.3f;
    Color highlightColorZ{1, 1, 1, 1};
    float highlightStrengthZ = 0.3f;
    float highlightPosition = 0.6f;
    float highlightWidth = 0.3f;

    // The rim, where a surface turns away from the viewer: how strong, how thin, at which angle it is strongest (90 is the
    // very outline), and how many degrees further it is gone. Its colour is the model's own.
    float fresnelStrength = 0.5f;
    float fresnelPower = 3;
    float fresnelMaxAngle = 90;
    float fresnelFalloff = 20;
};

// What is added on top of the paint, and what the paint is multiplied with.
struct ModelLit {
    Color shade;
    Color highlight;
    float rim = 0;
};

// The light on a surface. Both directions are of length 1; `toViewer` leads from the model to whoever looks at it.
ModelLit LightOn(const ModelLight& light, Engine::Vector3 normal, Engine::Vector3 toViewer);

}
