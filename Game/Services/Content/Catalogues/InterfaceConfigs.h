#pragma once

#include "Engine/Movement/Ease.h"

// Transition settings for the interface. Not used yet.
namespace Game::Services::Catalogues {

struct UiTransitionConfig {
    float duration = 0.5f;  // seconds
    Engine::Ease ease = Engine::Ease::InOutQuad;
};

}
