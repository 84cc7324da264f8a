#pragma once

#include "Engine/Sound/Clip.h"

#include <array>
#include <memory>
#include <mutex>
#include <span>

namespace Engine::Sound {

// Adds up all that is heard: short sounds, which overlap, and one piece of music that goes around until another takes its
// place. May be used while a loudspeaker plays.
class Mixer {
public:
    // A clip that has only just begun does not begin again: five keys that appear together are no louder than one.
    void Play(std::shared_ptr<const Clip> clip, float volume = 1);
    void StopSounds();

    // Fades over to a track. The one that is already playing goes on; if it was paused, it comes back where it was.
    void PlayMusic(std::shared_ptr<const Clip> track, float seconds);
    void StopMusic(float seconds);
    void PauseMusic(float seconds);
    void ResumeMusic(float seconds);

    // From 0 to 1, for all sounds and for all music.
    void SetSoundVolume(float volume);
    void SetMusicVolume(float volume);

    // The next samples, from -1 to 1. A loudspeaker asks for them in a thread of its own: no memory is taken or given back
    // here.
    void Render(std::span<float> samples);

private:
    struct Voice {
        // Stays until the voice is used again, so that a clip ends with a call of its owner's and never in Render.
        std::shared_ptr<const Clip> clip;
        std::size_t position = 0;
        float volume = 1;
        // From 0, silent, to 1, with its change from sample to sample.
        float level = 0;
        float fade = 0;
        bool isPlaying = false;

        // Comes up or goes down from where it stands.
        void FadeIn(float seconds);
        void FadeOut(float seconds);
        float Next();
    };

    Voice& FreeTrack();

    static constexpr std::size_t mostSounds = 32;
    // Two that fade into each other, and those that were still fading when the next one came.
    static constexpr std::size_t mostTracks = 4;

    std::mutex m_mutex;
    std::array<Voice, mostSounds> m_sounds;
    std::array<Voice, mostTracks> m_tracks;
    std::size_t m_nextSound = 0;
    // The track that plays or is paused; none after StopMusic.
    Voice* m_music = nullptr;
    float m_soundVolume = 1, m_musicVolume = 1;
    // What is heard follows the volumes in small steps, without a click.
    float m_soundLevel = 1, m_musicLevel = 1;
};

}
