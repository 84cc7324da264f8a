#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Privacy {

// What the player allows, and how they are forgotten.
void InstallPrivacy(Engine::Container& container);

}
