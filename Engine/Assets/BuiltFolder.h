#pragma once

#include <filesystem>

namespace Engine::Assets {

// Contains the pictures, fonts, sounds and levels that the build makes from the folder `Assets`. If a packaged program
// has them in another place, change it here.
inline const std::filesystem::path BuiltFolder = "build/default/assets";

}
