#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Audio {

// The player's settings for sounds and music. They are part of the save.
class IAudioService {
public:
    virtual ~IAudioService() = default;

    // Applies the saved settings.
    virtual Engine::Task<> Initialize() = 0;

    virtual bool IsSoundEnabled() const = 0;
    virtual bool IsMusicEnabled() const = 0;
    virtual void ChangeSoundState(bool isOn) = 0;
    virtual void ChangeMusicState(bool isOn) = 0;

    Engine::Signal<bool> MusicStateChanged;
};

}
