#pragma once

#include "Modules/Graphics/Mesh.h"

namespace Game::Gallery::inline Scenes {

// Models for the isometric scenes, built from a few simple solids.
Velmora::Graphics::Mesh CartModel();
Velmora::Graphics::Mesh WindmillModel();
// A round hill on which the cart or the windmill can stand.
Velmora::Graphics::Mesh HillModel();
// The windmill's sails, centred on their axle.
Velmora::Graphics::Mesh SailsModel();

}
