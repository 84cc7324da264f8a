#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Analytics {

void InstallAnalytics(Engine::Container& container);

}
