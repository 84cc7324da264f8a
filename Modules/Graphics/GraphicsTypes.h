#pragma once

#include <memory>

#include "Engine/Application/Application.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Graphics {

// Adds the components of this folder to the types that templates can use. Returns the materials and textures that these
// components share, so that other code that generates meshes can use them too.
std::shared_ptr<SharedGraphics> AddGraphicsTypes(Engine::Application& application);

}
