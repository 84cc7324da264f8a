#pragma once

#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Objects/Reference.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Board {

// A place on the table where cards are laid: a home slot, where a category is collected, or that of a play stack.
class Slot : public Engine::Component {
public:
    Core::ContainerHandle containerID;

    // Its light and sparks.
    Engine::Reference<Engine::Animator> effects;

    RECORD(Slot);
};

}
