#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "Engine/Frame/Worker.h"
#include "Engine/Sound/Mixer.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Content/Audio/AudioClipType.h"

namespace Game::Services::Audio {

// How loud the game is by itself, from 0 to 1.
struct AudioData {
    float defaultSfxVolume = 1;
    float defaultMusicVolume = 1;
    RECORD(AudioData);
};

// Plays the sounds and the music of the game by their names. Each has a switch of its own; both are off until somebody says
// what the player wants.
class AudioSourceManager {
public:
    // `folder` holds what the build made of the recipes: "HouseClip.wav", and "HouseClip.2.wav" for another way it may sound.
    AudioSourceManager(Engine::Sound::Mixer& mixer, std::filesystem::path folder)
        : m_mixer(mixer), m_folder(std::move(folder)) {}

    // Has music read beside the game, which would stand still meanwhile: it begins when it has arrived.
    void ReadMusicOn(Engine::Worker& worker, const Engine::ErrorReporter& errors);

    void Init(const AudioData& data);
    void SetAudioEnabled(bool isEnabled) { m_isAudioEnabled = isEnabled; }
    // Music fades away, and comes back where it was.
    void SetMusicEnabled(bool isEnabled);

    // A sound without a file is silent.
    void PlayClip(AudioClipType type, float volumeMultiplier = 1);
    // One of the ways in which it may sound.
    void PlayRandomClip(AudioClipType type);
    void StopClip();

    // Fades over to a track. What is asked for while music is off is not made up for.
    void PlayMusic(AudioClipType type);
    void StopMusic() { StopMusic(0); }
    void StopMusicFade() { StopMusic(FadeMusicDuration); }
    void PauseMusicFade();
    void ResumeMusicFade();

    static constexpr float FadeMusicDuration = 1;  // seconds

private:
    using Clips = std::vector<std::shared_ptr<const Engine::Sound::Clip>>;
    const Clips& Load(AudioClipType type);
    static Clips Read(const std::filesystem::path& folder, AudioClipType type);
    Engine::Task<> PlayWhenRead(AudioClipType type);
    void StopMusic(float seconds);

    Engine::Sound::Mixer& m_mixer;
    std::filesystem::path m_folder;
    std::map<AudioClipType, Clips> m_clips;
    bool m_isAudioEnabled = false;
    bool m_isMusicEnabled = false;

    Engine::Worker* m_worker = nullptr;
    std::optional<Engine::TaskScope> m_reading;
    // The track that is being read for now, and whether it is to wait in silence then.
    std::optional<AudioClipType> m_awaited;
    bool m_isPaused = false;
};

}
