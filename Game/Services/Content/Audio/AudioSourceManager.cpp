#include "Game/Services/Content/Audio/AudioSourceManager.h"

#include <random>

#include "Engine/Assets/BuiltFolder.h"

namespace Game::Services::Audio {

RECORD_MEMBERS(AudioData, "Game.Services.Audio.AudioData", defaultSfxVolume, defaultMusicVolume)

void AudioSourceManager::ReadMusicInBackground(Engine::Worker& worker, const Engine::ErrorReporter& errors) {
    m_worker = &worker;
    m_reading.emplace(errors);
}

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
    m_isPaused = false;
    if (m_awaited == type) return;
    m_awaited.reset();
    if (m_worker && !m_clips.contains(type)) {
        m_awaited = type;
        return m_reading->Run(PlayWhenRead(type));
    }
    const Clips& clips = Load(type);
    if (!clips.empty()) m_mixer.PlayMusic(clips.front(), FadeMusicDuration);
}

Engine::Task<> AudioSourceManager::PlayWhenRead(AudioClipType type) {
    Clips read = co_await m_worker->Run([type] { return Read(type); });
    const Clips& clips = m_clips.try_emplace(type, std::move(read)).first->second;
    if (m_awaited != type) co_return;
    m_awaited.reset();
    if (clips.empty()) co_return;
    m_mixer.PlayMusic(clips.front(), FadeMusicDuration);
    if (m_isPaused) m_mixer.PauseMusic(0);
}

void AudioSourceManager::StopMusic(float seconds) {
    m_awaited.reset();
    m_mixer.StopMusic(seconds);
}

void AudioSourceManager::PauseMusicFade() {
    m_isPaused = true;
    m_mixer.PauseMusic(FadeMusicDuration);
}

void AudioSourceManager::ResumeMusicFade() {
    m_isPaused = false;
    m_mixer.ResumeMusic(FadeMusicDuration);
}

const AudioSourceManager::Clips& AudioSourceManager::Load(AudioClipType type) {
    const auto [entry, isNew] = m_clips.try_emplace(type);
    if (isNew) entry->second = Read(type);
    return entry->second;
}

// Reads the WAV files that the build has rendered: "HouseClip.wav", and "HouseClip.2.wav" for a variant.
AudioSourceManager::Clips AudioSourceManager::Read(AudioClipType type) {
    const auto folder = Engine::Assets::BuiltFolder / "sounds";
    Clips clips;
    const std::string name(Engine::NameOf(type));
    auto file = folder / (name + ".wav");
    for (int number = 2; std::filesystem::exists(file); ++number) {
        clips.push_back(std::make_shared<Engine::Sound::Clip>(Engine::Sound::Clip::Read(file)));
        file = folder / (name + "." + std::to_string(number) + ".wav");
    }
    return clips;
}

}
