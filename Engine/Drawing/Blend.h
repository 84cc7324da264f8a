#pragma once

namespace Engine::Drawing {

// Normal covers what lies below; Add lights it up, for glows.
enum class Blend { Normal, Add };

}
