#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The birthday of the game, with the pictures that it otherwise downloads.
Scene BirthdayOfferScene();

// The pack for new players, with one price or with two, in both looks.
std::vector<Scene> StarterOfferScenes();

}
