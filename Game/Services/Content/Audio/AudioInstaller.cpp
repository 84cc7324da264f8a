#include "Game/Services/Content/Audio/AudioInstaller.h"

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Sound/Speaker.h"
#include "Game/Services/Content/Audio/AudioService.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::Audio {

using Engine::Container;

namespace {

// Plays the mixer's sound on the device, except while the application is in the background.
class PlayersSpeaker {
public:
    explicit PlayersSpeaker(Container& c)
        : m_speaker(c.Get<Engine::Sound::Mixer>()),
          m_leaving(c.Get<Engine::Signal<const Engine::Drawing::WindowEvent&>>().Subscribe([this](const auto& event) {
              const auto* pause = std::get_if<Engine::Drawing::PauseEvent>(&event);
              if (pause) pause->isPaused ? m_speaker.Pause() : m_speaker.Resume();
          })) {}

private:
    Engine::Sound::Speaker m_speaker;
    Engine::Subscription m_leaving;
};

}

void InstallAudio(Container& container) {
    Register<Engine::Sound::Mixer>(container);
    Register<PlayersSpeaker>(container);
    container.Single<AudioSourceManager>([](Container& c) {
        auto audio = std::make_unique<AudioSourceManager>(c.Get<Engine::Sound::Mixer>());
        if (auto* worker = c.Try<Engine::Worker>()) audio->ReadMusicInBackground(*worker, c.Get<Engine::Frame>().Errors());
        return audio;
    });
    Register<AudioService, IAudioService>(container);
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(container, "AudioManagerInitializer",
                                                             [](Container& c, Engine::CancellationToken) {
                                                                 c.Get<PlayersSpeaker>();
                                                                 return c.Get<IAudioService>().Initialize();
                                                             });
}

}
