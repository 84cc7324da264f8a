#pragma once

#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Modules/Windows/Control.h"

namespace Game::Level {

// Measures which part of the screen is left to the board: what lies between the marks below it.
class GameplayAreaLayoutView : public Velmora::Windows::BaseView {
public:
    RECORD(GameplayAreaLayoutView);

    Services::Windows::GameplayWindowParameters RequestGameplayWindowParameters() const;

private:
    Velmora::Windows::Control<Engine::Area> m_upperBorder{this, "UpperBorder"};
    Velmora::Windows::Control<Engine::Area> m_lowerBorder{this, "LowerBorder"};
};

}
