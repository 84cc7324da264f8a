/*
 * Plays the mixer's output through SDL's default audio device. SDL calls the callback on its own
 * audio thread whenever it needs another buffer, so rendering runs alongside the code that pauses,
 * resumes or destroys the speaker.
 */
#include "Engine/Sound/Speaker.h"

#include "Engine/Sound/Mixer.h"

#include <SDL.h>

namespace Engine::Sound {

Speaker::Speaker(Mixer& mixer) {
    m_hasSystem = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (!m_hasSystem) return;
    SDL_AudioSpec wanted{};
    wanted.freq = samplesPerSecond;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 1;
    // About 10 ms, so that a sound does not lag behind the tap.
    wanted.samples = 512;
    wanted.userdata = &mixer;
    wanted.callback = [](void* user, Uint8* buffer, int size) {
        static_cast<Mixer*>(user)->Render(
            {reinterpret_cast<float*>(buffer), static_cast<std::size_t>(size) / sizeof(float)});
    };
    // With no changes allowed, SDL converts for the hardware itself and the callback keeps
    // receiving mono floats. A new device starts paused, so sound needs the Resume below.
    m_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    Resume();
}

Speaker::~Speaker() {
    if (m_device != 0) SDL_CloseAudioDevice(m_device);
    if (m_hasSystem) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Speaker::Pause() {
    if (m_device != 0) SDL_PauseAudioDevice(m_device, 1);
}

void Speaker::Resume() {
    if (m_device != 0) SDL_PauseAudioDevice(m_device, 0);
}

}
