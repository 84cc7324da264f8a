#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Privacy {

void InstallPrivacy(Engine::Container& container);

}
