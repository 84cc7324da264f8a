#include "Game/Services/Audio/AudioSourceManager.h"

#include <random>

namespace Game::Services::Audio {

RECORD_MEMBERS(AudioData, "Game.Services.Audio.AudioData", defaultSfxVolume, defaultMusicVolume)

void AudioSourceManager::Init(const AudioData& data) {
    m_mixer.SetSoundVolume(data.defaultSfxVolume);
    m_mixer.SetMusicVolume(data.defaultMusicVolume);
}

void AudioSourceManager::SetMusicEnabled(bool isEnabled) {
    m_isMusicEnabled = isEnabled;
    if (isEnabled) {
        ResumeMusicFade();
    } else {
        PauseMusicFade();
    }
}

void AudioSourceManager::PlayClip(AudioClipType type, float volumeMultiplier) {
    if (!m_isAudioEnabled) return;
    const Clips& clips = Load(type);
    if (!clips.empty()) m_mixer.Play(clips.front(), volumeMultiplier);
}

void AudioSourceManager::PlayRandomClip(AudioClipType type) {
    if (!m_isAudioEnabled) return;
    const Clips& clips = Load(type);
    if (!clips.empty()) m_mixer.Play(clips[std::random_device()() % clips.size()]);
}

void AudioSourceManager::StopClip() {
    if (m_isAudioEnabled) m_mixer.StopSounds();
}

void AudioSourceManager::PlayMusic(AudioClipType type) {
    if (!m_isMusicEnabled) return;
    const Clips& clips = Load(type);
    if (!clips.empty()) m_mixer.PlayMusic(clips.front(), FadeMusicDuration);
}

const AudioSourceManager::Clips& AudioSourceManager::Load(AudioClipType type) {
    const auto [entry, isNew] = m_clips.try_emplace(type);
    if (!isNew) return entry->second;
    const std::string name(Engine::NameOf(type));
    auto file = m_folder / (name + ".wav");
    for (int number = 2; std::filesystem::exists(file); ++number) {
        entry->second.push_back(std::make_shared<Engine::Sound::Clip>(Engine::Sound::Clip::Read(file)));
        file = m_folder / (name + "." + std::to_string(number) + ".wav");
    }
    return entry->second;
}

}
