#pragma once

#include "Engine/Sound/Clip.h"

#include <array>
#include <memory>
#include <mutex>
#include <span>

namespace Engine::Sound {

// Mixes short sounds, which may overlap, with one piece of music, which loops until it is replaced or stopped.
// Thread-safe.
class Mixer {
public:
    // A clip that started less than 30 ms ago is not started again. It continues at the louder of the two volumes, so
    // that five equal sounds at the same moment aren't louder than one.
    void Play(std::shared_ptr<const Clip> clip, float volume = 1);
    void StopSounds();

    // Fades over to a track. Does nothing if it is already playing. A paused track continues where it stopped.
    void PlayMusic(std::shared_ptr<const Clip> track, float seconds);
    void StopMusic(float seconds);
    void PauseMusic(float seconds);
    void ResumeMusic(float seconds);

    // From 0 to 1.
    void SetSoundVolume(float volume);
    void SetMusicVolume(float volume);

    // Called on the audio thread, so it neither allocates nor frees memory.
    void Render(std::span<float> samples);

private:
    struct Voice {
        // Kept until the voice is used again, so that Render never frees a clip.
        std::shared_ptr<const Clip> clip;
        std::size_t position = 0;
        // The next samples. Those of packed clips lie in `unpacked`.
        std::span<const std::int16_t> next;
        Adpcm::Samples unpacked;
        float volume = 1;
        float level = 0;  // of the fade, from 0 (silent) to 1
        float fade = 0;   // change of `level` with each sample
        bool isPlaying = false;

        void FadeIn(float seconds);
        void FadeOut(float seconds);
        float Next();
    };

    Voice& FreeTrack();

    static constexpr std::size_t mostSounds = 32;
    // Two for a cross-fade, the others for tracks that are still fading out when the next change comes.
    static constexpr std::size_t mostTracks = 4;

    std::mutex m_mutex;
    std::array<Voice, mostSounds> m_sounds;
    std::array<Voice, mostTracks> m_tracks;
    std::size_t m_nextSound = 0;
    // The track that plays or is paused. Null after StopMusic.
    Voice* m_music = nullptr;
    float m_soundVolume = 1, m_musicVolume = 1;
    // The current levels follow the volumes in small steps, because a jump would click.
    float m_soundLevel = 1, m_musicLevel = 1;
};

}
