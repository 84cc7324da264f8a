#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// One scene for each short effect of the board, played on a card and seen from close up.
std::vector<Scene> EffectScenes();

}
