#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The birthday offer, with the pictures that the game normally downloads.
Scene BirthdayOfferScene();

// The starter pack, an offer for new players: its window with one price and with two prices, each in both looks, and
// its box at the bottom of the window for a lost level.
std::vector<Scene> StarterOfferScenes();

}
