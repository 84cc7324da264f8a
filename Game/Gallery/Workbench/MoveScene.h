#pragma once

#include <string>

#include "Game/Board/Look.h"
#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// Plays one move of each kind on a small table: a group of cards to another stack, a move that is not allowed, a word to
// its home slot, the stock, undo. The option --film saves pictures of all moves.
Scene MoveScene(std::string name, Board::Look look);

}
