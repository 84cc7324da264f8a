#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The birthday offer, with the pictures that the game normally downloads.
Scene BirthdayOfferScene();

// The starter pack for new players: its window with one price or two in both looks, and its box in the window of a lost
// level.
std::vector<Scene> StarterOfferScenes();

}
