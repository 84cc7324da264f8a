#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::PuzzleEvent {

void InstallPuzzleEvent(Engine::Container& container);

}
