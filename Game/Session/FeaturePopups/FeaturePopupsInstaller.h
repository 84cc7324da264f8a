#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Session::FeaturePopups {

void InstallFeaturePopups(Engine::Container& container);

}
