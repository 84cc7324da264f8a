#pragma once

#include "Engine/Application/Application.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Isometric {

// Adds the components of this folder to the types that templates can use. `graphics` is needed for the floors, which are
// generated meshes.
void AddIsometricTypes(Engine::Application& application, std::shared_ptr<Graphics::SharedGraphics> graphics);

}
