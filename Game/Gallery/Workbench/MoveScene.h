#pragma once

#include <string>

#include "Game/Board/Look.h"
#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// Plays several kinds of moves on a small table: drags cards to stacks and home slots, tries moves that are not
// allowed, draws from the stock, and uses undo. The program's option --film saves pictures of the moves as one image.
Scene MoveScene(std::string name, Board::Look look);

}
