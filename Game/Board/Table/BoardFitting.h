#pragma once

#include "Game/Board/BoardContext.h"

namespace Game::Board {

class BoardView;

// Fits the board into the part of the screen that the window's bars leave free. Sets the size of the camera so that all
// columns and a high stack are visible. `roomBeside` is additional width beside the columns, in board units.
void FitToScreen(BoardView& board, const GameplayWindowParameters& window, Look look, float roomBeside = 0);

}
