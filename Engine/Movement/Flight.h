#pragma once

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Object.h"

namespace Engine {

// Moves an object in an arc from one world position to another. Halfway, the object is `arcUp` / 2 above the straight
// line.
Tween Fly(Tweens& tweens, Object& object, Vector2 from, Vector2 to, float seconds, float arcUp = 80,
          std::function<void(float)> onProgress = {});

}
