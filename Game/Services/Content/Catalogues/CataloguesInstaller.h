#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Catalogues {

// Registers the catalogues of pictures and templates for rewards, products and features. The container must already
// provide the asset loader and the UI variant.
void InstallCatalogues(Engine::Container& container);

}
