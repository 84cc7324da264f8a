#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Audio {

// Whether the player wants to hear sounds and music. It is kept with the save.
class IAudioService {
public:
    virtual ~IAudioService() = default;

    // Has the player of sounds follow what was saved.
    virtual Engine::Task<> Initialize() = 0;

    virtual bool IsSoundEnabled() const = 0;
    virtual bool IsMusicEnabled() const = 0;
    virtual void ChangeSoundState(bool isOn) = 0;
    virtual void ChangeMusicState(bool isOn) = 0;

    Engine::Signal<bool> MusicStateChanged;
};

}
