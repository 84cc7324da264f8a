#pragma once

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Object.h"

namespace Engine {

// Moves an object in an arc from one world position to another, like a coin that flies to its counter. Halfway, the
// object is `arcUp` / 2 above the straight line. `onProgress` is called with the progress, from 0 to 1.
Tween Fly(Tweens& tweens, Object& object, Vector2 from, Vector2 to, float seconds, float arcUp = 80,
          std::function<void(float)> onProgress = {});

}
