#pragma once

#include <memory>

#include "Engine/Application/Application.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Graphics {

// Adds the components of this room to those that templates may name. What their meshes have in common is for others that
// make meshes, too, and stays as long as one of them may.
std::shared_ptr<SharedGraphics> AddGraphicsTypes(Engine::Application& application);

}
