#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The birthday offer, with the pictures that the game normally downloads.
Scene BirthdayOfferScene();

// The starter pack for new players, with one price or two, in the classic and in the new look.
std::vector<Scene> StarterOfferScenes();

}
