#pragma once

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Object.h"

namespace Engine {

// Throws an object from one place of the world to another, as a coin flies to its counter. In the middle of its way it is
// half of `arcUp` above the straight line. `onProgress` hears how much of the way is behind it, from 0 to 1.
Tween Fly(Tweens& tweens, Object& object, Vector2 from, Vector2 to, float seconds, float arcUp = 80,
          std::function<void(float)> onProgress = {});

}
