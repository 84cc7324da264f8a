#pragma once

#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Modules/Windows/Control.h"

namespace Game::Level {

// Measures the part of the screen that is left for the board.
class GameplayAreaLayoutView : public Velmora::Windows::BaseView {
public:
    RECORD(GameplayAreaLayoutView);

    Services::Windows::GameplayWindowParameters RequestGameplayWindowParameters() const;

private:
    Velmora::Windows::Control<Engine::Area> m_upperBorder{this, "UpperBorder"};
    Velmora::Windows::Control<Engine::Area> m_lowerBorder{this, "LowerBorder"};
    Velmora::Windows::Control<Engine::Area> m_stackBorder{this, "StackBorder"};
};

}
