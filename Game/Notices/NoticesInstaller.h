#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Notices {

// Registers small windows, such as messages, ads, and the requests to update or rate the game.
void InstallNotices(Engine::Container& container);

}
