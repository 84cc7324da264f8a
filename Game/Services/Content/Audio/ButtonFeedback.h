#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Modules/Input/VibrationService.h"

namespace Game::Services::Audio {

class ButtonFeedback : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void Play(Velmora::Input::VibrationType vibration = Velmora::Input::VibrationType::RigidImpact) {
        m_audio.PlayClip(AudioClipType::ButtonClip);
        m_vibration.Play(vibration);
    }

private:
    AudioSourceManager& m_audio = Get();
    Velmora::Input::IVibrationService& m_vibration = Get();
};

}
