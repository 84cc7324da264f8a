#pragma once

#include <vector>

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Templates.h"
#include "Game/Board/GameplaySignals.h"

namespace Game::Board {

// Draws the objects that fly over the board of a level: collected keys, and the joker from its button to a stack.
class GameplayAnimationsHandler {
public:
    GameplayAnimationsHandler(Engine::Object& board, Engine::Tweens& tweens, Engine::Templates& templates)
        : m_board(board), m_tweens(tweens), m_templates(templates) {}
    ~GameplayAnimationsHandler() { StopKeyAnimation(); }

    void KeyCollectedAnimation(const AnimationSignalData& data);
    // Removes keys that are still flying. Their `onComplete` callbacks do not run.
    void StopKeyAnimation();

    void WildJokerUsedAnimation(const AnimationSignalData& data);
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
