#pragma once

#include "Engine/Application/Application.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Isometric {

// Adds the components of this room to those that templates may name. Floors are generated meshes like others.
void AddIsometricTypes(Engine::Application& application, std::shared_ptr<Graphics::SharedGraphics> graphics);

}
