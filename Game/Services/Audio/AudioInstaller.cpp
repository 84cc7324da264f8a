#include "Game/Services/Audio/AudioInstaller.h"

#include "Engine/Sound/Speaker.h"
#include "Game/Services/Audio/AudioService.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::Audio {

using Engine::Container;

static constexpr const char* SoundsFolder = "build/default/assets/sounds";

void InstallAudio(Container& container) {
    Register<Engine::Sound::Mixer>(container);
    container.Single<Engine::Sound::Speaker>(
        [](Container& c) { return std::make_unique<Engine::Sound::Speaker>(c.Get<Engine::Sound::Mixer>()); });
    container.Single<AudioSourceManager>([](Container& c) {
        auto audio = std::make_unique<AudioSourceManager>(c.Get<Engine::Sound::Mixer>(), SoundsFolder);
        if (auto* worker = c.Try<Engine::Worker>()) audio->ReadMusicOn(*worker, c.Get<Engine::Frame>().Errors());
        return audio;
    });
    Register<AudioService, IAudioService>(container);
    Velmora::Boot::AddCallStep<Velmora::Boot::IPostBootStep>(container, "AudioManagerInitializer",
                                                             [](Container& c, Engine::CancellationToken) {
                                                                 c.Get<Engine::Sound::Speaker>();
                                                                 return c.Get<IAudioService>().Initialize();
                                                             });
}

}
