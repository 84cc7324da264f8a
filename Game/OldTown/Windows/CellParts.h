#pragma once

#include "Engine/Interface/Label.h"
#include "Engine/Movement/Clips/Animator.h"

namespace Game::OldTown {

// Shows the name of a scene or building. If there is no text for it yet, shows its id.
inline void ShowNameOf(Engine::Label& label, const std::string& id) {
    const std::string key = "Town/" + id;
    label.SetTextByKey(key);
    if (label.text == key) label.SetText(id);
}

// Plays `clip`, and plays it again whenever the window is reopened.
inline void ShowState(Engine::Animator& animator, const std::string& clip) {
    animator.start = clip;
    animator.Play(clip);
}

}
