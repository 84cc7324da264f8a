#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Notices {

void InstallNotices(Engine::Container& container);

}
