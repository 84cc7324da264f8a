#pragma once

namespace Engine::Drawing {

// Normal: alpha blending. Add: adds the colour to the pixels below, for glows.
enum class Blend { Normal, Add };

}
