#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Revive {

void InstallRevive(Engine::Container& container);

}
