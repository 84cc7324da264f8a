#pragma once

#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Objects/Reference.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Board {

// A place for cards on the table: a home slot, where a category is collected, or the place of a play stack.
class Slot : public Engine::Component {
public:
    Core::ContainerHandle containerID;

    // Only used on the new board. Lights up while a card hovers over the slot, and when the rules refuse a card that was
    // dropped there.
    Engine::Reference<Engine::Animator> light;

    // Effects of a home slot for arriving words and for a completed category.
    Engine::Reference<Engine::Object> take;
    Engine::Reference<Engine::Object> complete;
    Engine::Reference<Engine::Object> takeOrdered;
    Engine::Reference<Engine::Object> completeOrdered;

    Engine::Reference<Engine::Object> lock;

    void ShowTake(bool isOrdered) { Show(isOrdered ? *takeOrdered : *take); }
    void ShowComplete(bool isOrdered) { Show(isOrdered ? *completeOrdered : *complete); }

    RECORD(Slot);

private:
    // Plays the effect from its start, even if it is still playing.
    static void Show(Engine::Object& effect) {
        effect.SetActive(false);
        effect.SetActive(true);
    }
};

}
