#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Catalogues {

void InstallCatalogues(Engine::Container& container);

}
