#pragma once

namespace Engine::Drawing {

// Normal: alpha blending. Add: adds the colour to the pixels behind the shape, for glows.
enum class Blend { Normal, Add };

}
