#pragma once

#include "Game/Board/BoardContext.h"

namespace Game::Board {

class BoardView;

// Moves the camera so far away that all columns and the highest stack fit into the part of the screen that the window leaves
// to the board, and hangs the board into its upper corners. On a wide screen it stays in the middle; on a long one it grows, and
// stands between the bars. `roomBeside` is what else has to fit in beside the columns, in units of the board.
void FitToScreen(BoardView& board, const GameplayWindowParameters& window, Look look, float roomBeside = 0);

}
