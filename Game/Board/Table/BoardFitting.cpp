#include "Game/Board/Table/BoardFitting.h"

#include <algorithm>
#include <cmath>

#include "Game/Board/Cards/Card.h"
#include "Game/Board/IGameWindowView.h"
#include "Game/Board/Table/BoardView.h"

namespace Game::Board {

using Engine::Vector2;

namespace {

// The table is laid out for at least so many columns, whatever a level has.
constexpr int FewestColumns = 4;

// From the top of the board to the foot of its first row.
constexpr float FirstRowHeight = 12;

float WidthOf(const BoardView& board) {
    const int columns = std::max({FewestColumns, board.HomeSlotCount(), board.PlayStackCount()});
    const float margin = std::abs(board.playStacks->Position().x) - Card::Size.x / 2;
    return 2 * margin + static_cast<float>(columns - 1) * BoardView::SlotDistance + Card::Size.x;
}

float HeightOf(const BoardView& board, Look look) {
    const auto distance = [](const Engine::Object& a, const Engine::Object& b) {
        return std::abs(a.WorldPosition().y - b.WorldPosition().y) - Card::Size.y;
    };
    return distance(board.stock->Owner(), *board.homeSlots) + FirstRowHeight +
           distance(*board.homeSlots, *board.playStacks) + SpacingOf(look).stackHeight;
}

// Grows with its own proportions until it fills the screen.
void Cover(Engine::SpriteRenderer& ground, Vector2 screen) {
    ground.size *= std::max({1.0f, screen.x / ground.size.x, screen.y / ground.size.y});
}

}

void FitToScreen(BoardView& board, const GameplayWindowParameters& window, Look look) {
    constexpr float tooSmall = 0.01f;
    const float aspect = board.camera->Aspect();
    const float taken =
        std::max(window.gameAreaLowerBorderOffsetY, 0.0f) - std::min(window.gameAreaUpperBorderOffsetY, 0.0f);
    const float share = window.canvasHeight > tooSmall ? 1 - taken / window.canvasHeight : 0;
    if (aspect <= tooSmall || share <= tooSmall) return;

    const float halfWidth = WidthOf(board) / 2;
    const float halfHeight = std::max(halfWidth / aspect, HeightOf(board, look) / share / 2);
    board.camera->size = halfHeight;
    Cover(*board.ground, {2 * halfHeight * aspect, 2 * halfHeight});

    const float top = halfHeight + 2 * halfHeight * std::min(window.gameAreaUpperBorderOffsetY, 0.0f) / window.canvasHeight;
    // Wide boards are small ones: they need less room above.
    const float lowered = std::clamp(0.5f * static_cast<float>(board.PlayStackCount() - FewestColumns), 0.0f, 1.0f);
    board.upperLeft->SetPosition(Vector2{-halfWidth, top - lowered});
    board.upperRight->SetPosition(Vector2{halfWidth, top});
}

}
