#include "Game/Board/Table/BoardFitting.h"

#include <algorithm>
#include <cmath>

#include "Game/Board/Cards/Card.h"
#include "Game/Board/Table/BoardView.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

using Engine::Vector2;

namespace {

constexpr int FewestColumns = 4;

// Height of the stock, the home slots and the first cards of the play stacks, without the gaps between these three
// rows.
constexpr float RowsHeight = 12;

// Margin on each side of the widest row. On tall screens, up to MarginToSpare of it is cut off to make the board
// larger.
constexpr float Margin = 1.15f;
constexpr float MarginToSpare = 0.5f;

// Distance from the middle of the first column to the middle of the last.
float SpanOf(int columns) { return static_cast<float>(std::max(FewestColumns, columns) - 1) * BoardView::SlotDistance; }

float WidthOf(const BoardView& board) {
    return 2 * Margin + SpanOf(std::max(board.HomeSlotCount(), board.PlayStackCount())) + Card::Size.x;
}

float HeightOf(const BoardView& board, Look look) {
    const auto distance = [](const Engine::Object& a, const Engine::Object& b) {
        return std::abs(a.WorldPosition().y - b.WorldPosition().y) - Card::Size.y;
    };
    return distance(board.stock->Owner(), *board.homeSlots) + RowsHeight + distance(*board.homeSlots, *board.playStacks) +
           SpacingOf(look).stackHeight;
}

// A row with fewer than four columns starts where a row of four would.
void Centre(BoardView& board) {
    const auto moveTo = [](Engine::Object& object, float x) {
        object.SetPosition(Vector2{x - object.Parent()->WorldPosition().x, object.Position().y});
    };
    moveTo(*board.homeSlots, -SpanOf(board.HomeSlotCount()) / 2);
    moveTo(*board.playStacks, -SpanOf(board.PlayStackCount()) / 2);
    moveTo(board.stock->Owner(), SpanOf(board.PlayStackCount()) / 2);
}

void Cover(Engine::SpriteRenderer& ground, Vector2 screen) {
    ground.Owner().SetScale(std::max({1.0f, screen.x / ground.size.x, screen.y / ground.size.y}));
}

}

void FitToScreen(BoardView& board, const GameplayWindowParameters& window, Look look, float roomBeside) {
    constexpr float tooSmall = 0.01f;
    const float aspect = board.camera->Aspect();
    const float taken =
        std::max(window.gameAreaLowerBorderOffsetY, 0.0f) - std::min(window.gameAreaUpperBorderOffsetY, 0.0f);
    const float share = window.canvasHeight > tooSmall ? 1 - taken / window.canvasHeight : 0;
    if (aspect <= tooSmall || share <= tooSmall) return;

    const float halfWidth = (WidthOf(board) + roomBeside) / 2;
    const float halfHeight = std::max((halfWidth - MarginToSpare) / aspect, HeightOf(board, look) / share / 2);
    board.camera->size = halfHeight;
    Cover(*board.ground, {2 * halfHeight * aspect, 2 * halfHeight});

    const float unusedHeight = std::max(0.0f, 2 * halfHeight * share - HeightOf(board, look));
    const float top = halfHeight + 2 * halfHeight * std::min(window.gameAreaUpperBorderOffsetY, 0.0f) / window.canvasHeight -
                      unusedHeight / 2;
    const float lowered = std::clamp(0.5f * static_cast<float>(board.PlayStackCount() - FewestColumns), 0.0f, 1.0f);
    board.upperLeft->SetPosition(Vector2{-halfWidth, top - lowered});
    board.upperRight->SetPosition(Vector2{halfWidth, top});
    const float stackBorder = 2 * halfHeight * window.stackBorderOffsetY / window.canvasHeight - halfHeight;
    board.stackRoom = board.playStacks->WorldPosition().y + Card::Size.y / 2 - stackBorder;
    if (look == Look::New) Centre(board);
}

}
