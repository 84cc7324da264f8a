#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Catalogues {

// Registers the catalogues of pictures and templates for rewards, products and features.
void InstallCatalogues(Engine::Container& container);

}
