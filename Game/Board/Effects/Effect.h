#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"

namespace Game::Board {

// A short animation on the board, such as a padlock that breaks. It starts when its object is created, and destroys the
// object when the animator's clip has ended.
class Effect : public Engine::Component {
public:
    explicit Effect(Engine::Tweens& tweens) : m_tweens(tweens) {}

    // Runs the callback when the clip fires the event with this name. No callback runs after the effect has been
    // destroyed.
    Effect& On(std::string_view event, std::function<void()> callback);

    Engine::Reference<Engine::Animator> animator;
    RECORD(Effect);

protected:
    void OnEnable() override;

private:
    struct Callback {
        std::string event;
        std::function<void()> call;
    };

    Engine::Tweens& m_tweens;
    std::vector<Callback> m_callbacks;
    Engine::Subscription m_events;
};

}
