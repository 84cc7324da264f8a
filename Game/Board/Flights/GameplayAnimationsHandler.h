#pragma once

#include <vector>

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Templates.h"
#include "Game/Board/GameplaySignals.h"

namespace Game::Board {

// Draws what flies over the board of a level: the keys that are found, and the joker on its way from its button to a stack.
class GameplayAnimationsHandler {
public:
    // Flights belong to `board` and end with it.
    GameplayAnimationsHandler(Engine::Object& board, Engine::Tweens& tweens, Engine::Templates& templates)
        : m_board(board), m_tweens(tweens), m_templates(templates) {}
    ~GameplayAnimationsHandler() { StopKeyAnimation(); }

    void KeyCollectedAnimation(const AnimationSignalData& data);
    // Keys vanish on their way, and nobody hears of an arrival.
    void StopKeyAnimation();

    void WildJokerUsedAnimation(const AnimationSignalData& data);
    // The joker is there at once.
    void StopWildJokerUsedAnimation() { m_jokerFlight.Complete(); }

private:
    Engine::Tween Fly(Engine::Object& object, const AnimationSignalData& data, float seconds);

    Engine::Object& m_board;
    Engine::Tweens& m_tweens;
    Engine::Templates& m_templates;
    std::vector<Engine::Handle<Engine::Object>> m_keys;
    Engine::Tween m_jokerFlight;
};

}
