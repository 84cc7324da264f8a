#pragma once

#include <memory>

#include "Engine/Application/Application.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Graphics {

// Adds the components of this folder to the types that templates can use. Returns the graphics that these components
// share, for other code that generates meshes.
std::shared_ptr<SharedGraphics> AddGraphicsTypes(Engine::Application& application);

}
