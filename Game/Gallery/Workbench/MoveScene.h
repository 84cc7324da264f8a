#pragma once

#include <string>

#include "Game/Board/Look.h"
#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// Plays moves of several kinds on a small table: a group of cards to another stack, a move that is not allowed, a word
// to its home slot, the stock, undo. The option --film writes pictures of them into one image.
Scene MoveScene(std::string name, Board::Look look);

}
