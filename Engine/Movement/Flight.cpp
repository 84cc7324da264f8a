/*
 * Plays a quadratic Bezier curve as one linear tween from 0 to 1. The control point is the
 * midpoint raised by the full `arcUp`, and nesting two interpolations halves that height at the
 * middle.
 */
#include "Engine/Movement/Flight.h"

namespace Engine {

Tween Fly(Tweens& tweens, Object& object, Vector2 from, Vector2 to, float seconds, float arcUp,
          std::function<void(float)> onProgress) {
    const Vector2 top = (from + to) / 2 + Vector2{0, arcUp};
    return tweens
        .Run(object, 0.0f, 1.0f, seconds,
             [&object, from, top, to, onProgress = std::move(onProgress)](float part) {
                 object.SetWorldPosition(Lerp(Lerp(from, top, part), Lerp(top, to, part), part));
                 if (onProgress) onProgress(part);
             })
        .Eased(Ease::Linear)
        .Unscaled();
}

}
