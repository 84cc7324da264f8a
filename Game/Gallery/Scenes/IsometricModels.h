#pragma once

#include "Modules/Graphics/Mesh.h"

namespace Game::Gallery::inline Scenes {

Velmora::Graphics::Mesh CartModel();
Velmora::Graphics::Mesh WindmillModel();
Velmora::Graphics::Mesh HillModel();
// The windmill's sails, centred on their axle.
Velmora::Graphics::Mesh SailsModel();

}
