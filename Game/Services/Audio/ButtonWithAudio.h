#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Objects/Component.h"
#include "Game/Services/Audio/AudioSourceManager.h"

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

// Stands in the world for as long as there is sound, so that what comes from templates finds its way to it.
struct SoundOutlet : Engine::Component {
    static constexpr const char* Place = "AudioSourceManager";

    explicit SoundOutlet(AudioSourceManager& source) : audio(source) {}
    AudioSourceManager& audio;
};

// For such things: plays a sound if there is an outlet.
void PlayClip(Engine::World& world, AudioClipType type);

}
