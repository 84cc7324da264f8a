#pragma once

#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Objects/Reference.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Board {

// A place on the table where cards are laid: a home slot, where a category is collected, or that of a play stack.
class Slot : public Engine::Component {
public:
    Core::ContainerHandle containerID;

    // Says whether it would like the card that hovers over it, while it is empty.
    Engine::Reference<Engine::Animator> light;

    // Lights and sparks of a home slot: for words that arrive, and for the last one.
    Engine::Reference<Engine::Object> take;
    Engine::Reference<Engine::Object> complete;
    Engine::Reference<Engine::Object> takeOrdered;  // for a category whose words go home in order
    Engine::Reference<Engine::Object> completeOrdered;

    // Of a home slot that the player has yet to open.
    Engine::Reference<Engine::Object> lock;

    void ShowTake(bool isOrdered) { Show(isOrdered ? *takeOrdered : *take); }
    void ShowComplete(bool isOrdered) { Show(isOrdered ? *completeOrdered : *complete); }

    RECORD(Slot);

private:
    // Anew.
    static void Show(Engine::Object& effect) {
        effect.SetActive(false);
        effect.SetActive(true);
    }
};

}
