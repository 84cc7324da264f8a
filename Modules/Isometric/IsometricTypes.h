#pragma once

#include "Engine/Application/Application.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Isometric {

void AddIsometricTypes(Engine::Application& application, std::shared_ptr<Graphics::SharedGraphics> graphics);

}
