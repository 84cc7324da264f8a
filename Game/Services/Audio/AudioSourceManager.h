#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <vector>

#include "Engine/Sound/Mixer.h"
#include "Game/Services/Audio/AudioClipType.h"

namespace Game::Services::Audio {

// Plays the sounds of the game by their names.
class AudioSourceManager {
public:
    // `folder` holds what the build made of the recipes: "HouseClip.wav", and "HouseClip.2.wav" for another way it may sound.
    AudioSourceManager(Engine::Sound::Mixer& mixer, std::filesystem::path folder)
        : m_mixer(mixer), m_folder(std::move(folder)) {}

    void SetAudioEnabled(bool isEnabled) { m_isAudioEnabled = isEnabled; }

    // A sound without a file is silent.
    void PlayClip(AudioClipType type, float volume = 1);
    // One of the ways in which it may sound.
    void PlayRandomClip(AudioClipType type);
    void StopClip() { m_mixer.StopSounds(); }

private:
    using Clips = std::vector<std::shared_ptr<const Engine::Sound::Clip>>;
    const Clips& Load(AudioClipType type);

    Engine::Sound::Mixer& m_mixer;
    std::filesystem::path m_folder;
    std::map<AudioClipType, Clips> m_clips;
    bool m_isAudioEnabled = true;
};

}
