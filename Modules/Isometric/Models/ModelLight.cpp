#include "Modules/Isometric/Models/ModelLight.h"

#include <algorithm>
#include <cmath>

namespace Velmora::Isometric::inline Models {

namespace {

Color Sum(Color a, Color b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; }
Color Times(Color color, float by) { return {color.r * by, color.g * by, color.b * by, color.a * by}; }

}

ModelLit LightOn(const ModelLight& light, Engine::Vector3 normal, Engine::Vector3 toViewer) {
    // The squares of a unit vector's components add up to one, so they serve as weights.
    const float x = normal.x * normal.x, y = normal.y * normal.y, z = normal.z * normal.z;
    ModelLit lit;
    lit.shade = Sum(Times(normal.y >= 0 ? light.top : light.bottom, y), Sum(Times(light.sideX, x), Times(light.sideZ, z)));

    const float fromPeak = std::abs(normal.y - light.highlightPosition) / std::max(light.highlightWidth, 0.01f);
    const float band = std::max(0.0f, 1 - fromPeak) / std::max(x + z, 1e-6f);
    lit.highlight = Sum(Times(light.highlightColorX, light.highlightStrengthX * band * x),
                        Times(light.highlightColorZ, light.highlightStrengthZ * band * z));

    const float cosine = normal.x * toViewer.x + normal.y * toViewer.y + normal.z * toViewer.z;
    const float angle = std::acos(std::clamp(cosine, -1.0f, 1.0f)) * 57.29577951f;
    const float most = std::max(light.fresnelMaxAngle, 1e-3f);
    const float rise = std::pow(std::min(angle / most, 1.0f), std::max(light.fresnelPower, 0.01f));
    const float fall = 1 - std::max(0.0f, angle - most) / std::max(light.fresnelFalloff, 0.01f);
    lit.rim = light.fresnelStrength * rise * std::max(0.0f, fall);
    return lit;
}

}
