#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Objects/Component.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"

namespace Game::Services::Audio {

// Plays a sound when the button on the same object is pressed.
class ButtonWithAudio : public Engine::Component {
public:
    AudioClipType clipType = AudioClipType::ButtonClip;
    RECORD(ButtonWithAudio);

protected:
    void OnAwake() override;

private:
    Engine::Subscription m_clicked;
};

// For components that are created from templates, because they have no access to the container. Does nothing if the
// application has no audio.
void PlayClip(Engine::World& world, AudioClipType type);

}
