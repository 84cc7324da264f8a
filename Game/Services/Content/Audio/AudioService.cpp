#include "Game/Services/Content/Audio/AudioService.h"

namespace Game::Services::Audio {

static constexpr const char* AudioDataAddress = "AudioData";

Engine::Task<> AudioService::Initialize() {
    if (!m_worldService) m_worldService.emplace(Get<Engine::World>(), m_audio);
    const auto data = co_await m_assets.LoadAssetAsync<AudioData>(
        Velmora::Assets::AddressableAssetReference(AudioDataAddress), m_memory.MemoryContext());
    if (data.IsSuccess()) m_audio.Init(*data.asset);
    m_audio.SetAudioEnabled(IsSoundEnabled());
    m_audio.SetMusicEnabled(IsMusicEnabled());
}

void AudioService::ChangeSoundState(bool isOn) {
    Settings().soundEnabled = isOn;
    m_user.SavePlayerData();
    m_audio.SetAudioEnabled(isOn);
}

void AudioService::ChangeMusicState(bool isOn) {
    Settings().musicEnabled = isOn;
    m_user.SavePlayerData();
    m_audio.SetMusicEnabled(isOn);
    MusicStateChanged.Fire(isOn);
}

}
