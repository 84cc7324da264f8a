#include "Game/Services/Audio/AudioSourceManager.h"

#include <random>

namespace Game::Services::Audio {

void AudioSourceManager::PlayClip(AudioClipType type, float volume) {
    if (!m_isAudioEnabled) return;
    const Clips& clips = Load(type);
    if (!clips.empty()) m_mixer.Play(clips.front(), volume);
}

void AudioSourceManager::PlayRandomClip(AudioClipType type) {
    if (!m_isAudioEnabled) return;
    const Clips& clips = Load(type);
    if (!clips.empty()) m_mixer.Play(clips[std::random_device()() % clips.size()]);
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
