#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "Engine/Frame/Worker.h"
#include "Engine/Sound/Mixer.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Content/Audio/AudioClipType.h"

namespace Game::Services::Audio {

// The volumes of the game, from 0 to 1.
struct AudioData {
    float defaultSfxVolume = 1;
    float defaultMusicVolume = 1;
    RECORD(AudioData);
};

// Sounds and music are switched on separately. Both are off until the player's settings are known.
class AudioSourceManager {
public:
    explicit AudioSourceManager(Engine::Sound::Mixer& mixer) : m_mixer(mixer) {}

    // After this call, music is read in the background, because reading it takes longer than a frame.
    void ReadMusicInBackground(Engine::Worker& worker, const Engine::ErrorReporter& errors);

    void Init(const AudioData& data);
    void SetAudioEnabled(bool isEnabled) { m_isAudioEnabled = isEnabled; }
    // Fades the music out or in. The music continues where it stopped.
    void SetMusicEnabled(bool isEnabled);

    // Plays the first variant of the sound. Does nothing if the sound has no file.
    void PlayClip(AudioClipType type, float volumeMultiplier = 1);
    // Plays a random variant of the sound.
    void PlayRandomClip(AudioClipType type);
    // Stops all sounds, but not the music.
    void StopClip();

    // Fades over to a track. Does nothing while music is off: the track does not start later.
    void PlayMusic(AudioClipType type);
    void StopMusic() { StopMusic(0); }
    void StopMusicFade() { StopMusic(FadeMusicDuration); }
    void PauseMusicFade();
    void ResumeMusicFade();

    static constexpr float FadeMusicDuration = 1;  // seconds

private:
    using Clips = std::vector<std::shared_ptr<const Engine::Sound::Clip>>;
    const Clips& Load(AudioClipType type);
    static Clips Read(AudioClipType type);
    Engine::Task<> PlayWhenRead(AudioClipType type);
    void StopMusic(float seconds);

    Engine::Sound::Mixer& m_mixer;
    std::map<AudioClipType, Clips> m_clips;
    bool m_isAudioEnabled = false;
    bool m_isMusicEnabled = false;

    Engine::Worker* m_worker = nullptr;
    std::optional<Engine::TaskScope> m_reading;
    // The track that is being read. It starts when it has been read. If `m_isPaused` is true by then, it starts paused.
    std::optional<AudioClipType> m_awaited;
    bool m_isPaused = false;
};

}
