#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Catalogues {

// Registers what knows the pictures and templates of rewards, products and features. The container has to know the
// framework and the look of the game.
void InstallCatalogues(Engine::Container& container);

}
