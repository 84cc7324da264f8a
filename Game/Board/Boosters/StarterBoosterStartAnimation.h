#pragma once

#include <functional>

#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"

namespace Game::Board {

// At the beginning of a level, shows the boosters that the player has brought and moves them into the stock.
class StarterBoosterStartAnimation : public Engine::Component {
public:
    explicit StarterBoosterStartAnimation(Engine::Tweens& tweens) : m_tweens(tweens) {}

    struct Boosters {
        bool isMagnetEnabled = false;
        bool isHammerEnabled = false;
        Engine::Vector2 stock;  // world position
        std::function<void()> onAddedToStock;
    };

    // Returns false if the board was destroyed before the end.
    Engine::Task<bool> Play(Boosters boosters, Services::Audio::AudioSourceManager& audio);
    void Skip();

    Engine::Reference<Engine::Animator> animator;
    Engine::Reference<Engine::Object> cards;
    Engine::Reference<Engine::Object> magnet;
    Engine::Reference<Engine::Object> hammer;
    RECORD(StarterBoosterStartAnimation);

private:
    void AddToStock();

    Engine::Tweens& m_tweens;
    std::function<void()> m_onAddedToStock;
    bool m_isSkipped = false;
};

}
