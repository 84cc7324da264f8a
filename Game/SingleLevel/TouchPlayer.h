#pragma once

#include <vector>

#include "Engine/Input/TouchInput.h"
#include "Game/Board/GameplayBoard.h"
#include "Game/Core/Entities/MoveData.h"

namespace Game::SingleLevel {

// Makes moves by simulated touches: taps the stock, and drags cards to their targets.
class TouchPlayer {
public:
    TouchPlayer(Engine::TouchInput& touches, Board::GameplayBoard& board, const Core::LogicWorld& world)
        : m_touches(touches), m_board(board), m_world(world) {}

    // In seconds: the duration of a drag, and the pause before each move.
    struct Pace {
        double drag = 0.35;
        double pause = 0.25;
    };

    void Begin(const Core::MoveData& move, Pace pace);
    // Returns true when the move has been made.
    bool Advance(double seconds);

private:
    bool CanBegin() const;
    void Aim();
    Engine::Vector2 GripOf(Core::CardHandle cardID) const;
    Engine::Vector2 PlaceOn(Core::ContainerHandle containerID) const;

    Engine::TouchInput& m_touches;
    Board::GameplayBoard& m_board;
    const Core::LogicWorld& m_world;

    Core::MoveData m_move;
    Pace m_pace;
    double m_time = 0;
    bool m_isTap = false;
    bool m_isDown = false;
    bool m_isDone = true;
    Engine::Vector2 m_from;
    Engine::Vector2 m_to;
};

}
