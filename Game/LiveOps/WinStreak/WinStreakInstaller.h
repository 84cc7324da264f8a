#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::WinStreak {

void InstallWinStreak(Engine::Container& container);

}
