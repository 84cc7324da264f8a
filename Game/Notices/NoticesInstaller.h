#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Notices {

// Registers small windows for messages, errors, waits and ads, and those that ask the player to update or rate the
// game.
void InstallNotices(Engine::Container& container);

}
