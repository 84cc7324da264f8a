#pragma once

#include <vector>

#include "Engine/Input/TouchInput.h"
#include "Game/Board/GameplayBoard.h"
#include "Game/Core/Entities/MoveData.h"

namespace Game::SingleLevel {

// Plays by touching the screen, as a person does: taps the stock, and drags cards to where they go.
class TouchPlayer {
public:
    TouchPlayer(Engine::TouchInput& touches, Board::GameplayBoard& board, const Core::LogicWorld& world)
        : m_touches(touches), m_board(board), m_world(world) {}

    // How long a card is on its way in the hand, and the pause before the next move.
    struct Pace {
        double drag = 0.35;
        double pause = 0.25;
    };

    void Begin(const Core::MoveData& move, Pace pace);
    // Lets time pass. True when the move has been made.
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
