#pragma once

#include <string>

#include "Game/Board/Look.h"
#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// A small table on which a finger makes one move of each kind: a group that goes to another stack, one that is refused, a
// word that goes home, the stock, undo. To be seen with --film.
Scene MoveScene(std::string name, Board::Look look);

}
