#pragma once

#include "Modules/Graphics/Mesh.h"

namespace Game::Gallery::inline Scenes {

// Models for isometric scenes, made of few solid parts. Each colour marks a region that a palette may paint.
Velmora::Graphics::Mesh CartModel();
Velmora::Graphics::Mesh WindmillModel();
// A round piece of land for both.
Velmora::Graphics::Mesh HillModel();
// The wheel of the windmill, around its axle.
Velmora::Graphics::Mesh SailsModel();

}
