#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Objects/Component.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"

namespace Game::Services::Audio {

// Has a button sound when it is pressed, whatever else it does.
class ButtonWithAudio : public Engine::Component {
public:
    AudioClipType clipType = AudioClipType::ButtonClip;
    RECORD(ButtonWithAudio);

protected:
    void OnAwake() override;

private:
    Engine::Subscription m_clicked;
};

// For components that come from templates: plays a sound if there is an outlet for it.
void PlayClip(Engine::World& world, AudioClipType type);

}
