#include "Engine/Sound/Mixer.h"

#include <algorithm>
#include <cmath>

namespace Engine::Sound {

namespace {

// In seconds. Shorter fades would click.
constexpr float shortestFade = 0.008f;

float Step(float seconds) { return 1 / (std::max(seconds, shortestFade) * samplesPerSecond); }

float Eased(float level) { return level < 0.5f ? 2 * level * level : 1 - 2 * (1 - level) * (1 - level); }

constexpr std::size_t sameMoment = samplesPerSecond * 3 / 100;

// Compresses samples that are too loud instead of clipping them.
float Limited(float sample) {
    constexpr float free = 0.75f, rest = 1 - free;
    const float size = std::abs(sample);
    return size <= free ? sample : std::copysign(free + rest * std::tanh((size - free) / rest), sample);
}

}

void Mixer::Voice::FadeIn(float seconds) {
    fade = Step(seconds);
    isPlaying = true;
}

// If the voice is already fading out, the fade doesn't get slower.
void Mixer::Voice::FadeOut(float seconds) { fade = std::min(fade, -Step(seconds)); }

float Mixer::Voice::Next() {
    if (next.empty()) next = clip->From(position, unpacked);
    const float sample = static_cast<float>(next.front()) / 32768 * volume * Eased(level);
    next = next.subspan(1);
    ++position;
    level = std::clamp(level + fade, 0.0f, 1.0f);
    if (level == 0) isPlaying = false;
    return sample;
}

void Mixer::Play(std::shared_ptr<const Clip> clip, float volume) {
    if (!clip || clip->Length() == 0) return;
    const std::lock_guard lock(m_mutex);
    const auto same = std::ranges::find_if(m_sounds, [&](const Voice& sound) {
        return sound.isPlaying && sound.fade == 0 && sound.clip == clip && sound.position < sameMoment;
    });
    if (same != m_sounds.end()) {
        same->volume = std::max(same->volume, volume);
        return;
    }
    // If all voices are in use, they are replaced in turn, so that usually the oldest sound is cut off.
    std::size_t index = m_nextSound;
    for (std::size_t i = 0; i < mostSounds && m_sounds[index].isPlaying; ++i) index = (index + 1) % mostSounds;
    m_nextSound = (index + 1) % mostSounds;
    m_sounds[index] = {.clip = std::move(clip), .volume = volume, .level = 1, .isPlaying = true};
}

void Mixer::StopSounds() {
    const std::lock_guard lock(m_mutex);
    for (Voice& sound : m_sounds) sound.FadeOut(0);
}

Mixer::Voice& Mixer::FreeTrack() {
    return *std::min_element(m_tracks.begin(), m_tracks.end(), [](const Voice& a, const Voice& b) {
        return std::pair(a.isPlaying, a.level) < std::pair(b.isPlaying, b.level);
    });
}

void Mixer::PlayMusic(std::shared_ptr<const Clip> track, float seconds) {
    if (!track || track->Length() == 0) return;
    const std::lock_guard lock(m_mutex);
    for (Voice& other : m_tracks) {
        if (other.clip != track) other.FadeOut(seconds);
    }
    // A track that is still fading out fades in again instead of starting a second time.
    const auto same = std::find_if(m_tracks.begin(), m_tracks.end(), [&](const Voice& voice) {
        return voice.clip == track && (voice.isPlaying || &voice == m_music);
    });
    if (same == m_tracks.end()) {
        m_music = &FreeTrack();
        *m_music = {.clip = std::move(track)};
    } else {
        m_music = &*same;
    }
    m_music->FadeIn(seconds);
}

void Mixer::StopMusic(float seconds) {
    const std::lock_guard lock(m_mutex);
    for (Voice& track : m_tracks) track.FadeOut(seconds);
    m_music = nullptr;
}

void Mixer::PauseMusic(float seconds) {
    const std::lock_guard lock(m_mutex);
    for (Voice& track : m_tracks) track.FadeOut(seconds);
}

void Mixer::ResumeMusic(float seconds) {
    const std::lock_guard lock(m_mutex);
    if (m_music) m_music->FadeIn(seconds);
}

void Mixer::SetSoundVolume(float volume) {
    const std::lock_guard lock(m_mutex);
    m_soundVolume = std::clamp(volume, 0.0f, 1.0f);
}

void Mixer::SetMusicVolume(float volume) {
    const std::lock_guard lock(m_mutex);
    m_musicVolume = std::clamp(volume, 0.0f, 1.0f);
}

void Mixer::Render(std::span<float> samples) {
    const std::lock_guard lock(m_mutex);
    const auto isPlaying = [](const Voice& voice) { return voice.isPlaying; };
    if (std::ranges::none_of(m_sounds, isPlaying) && std::ranges::none_of(m_tracks, isPlaying)) {
        m_soundLevel = m_soundVolume;
        m_musicLevel = m_musicVolume;
        std::ranges::fill(samples, 0.0f);
        return;
    }
    const float step = Step(0);
    const auto follow = [&](float& level, float volume) { level += std::clamp(volume - level, -step, step); };
    for (float& sample : samples) {
        follow(m_soundLevel, m_soundVolume);
        follow(m_musicLevel, m_musicVolume);
        float sounds = 0, music = 0;
        for (Voice& sound : m_sounds) {
            if (!sound.isPlaying) continue;
            sounds += sound.Next();
            if (sound.position == sound.clip->Length()) sound.isPlaying = false;
        }
        for (Voice& track : m_tracks) {
            if (!track.isPlaying) continue;
            music += track.Next();
            if (track.position == track.clip->Length()) track.position = 0;
        }
        sample = Limited(sounds * m_soundLevel + music * m_musicLevel);
    }
}

}
