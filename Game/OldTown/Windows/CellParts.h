#pragma once

#include "Engine/Interface/Label.h"
#include "Engine/Movement/Clips/Animator.h"

// What the windows and the cells of both lists do with their parts.
namespace Game::OldTown {

// The name of a scene or a building. Those that the texts don't know yet go by their id.
inline void SayNameOf(Engine::Label& label, const std::string& id) {
    const std::string key = "Town/" + id;
    label.Say(key);
    if (label.text == key) label.SetText(id);
}

// Has a cell look like this, also when its window was away and comes back.
inline void ShowState(Engine::Animator& animator, const std::string& clip) {
    animator.start = clip;
    animator.Play(clip);
}

}
