#pragma once

namespace Engine::Drawing {

enum class Blend { Normal, Add };

}
