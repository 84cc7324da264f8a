#include "Engine/Sound/Clip.h"

#include <cstring>
#include <memory>
#include <stdexcept>

#include <SDL.h>

namespace Engine::Sound {

Clip Clip::Read(const std::filesystem::path& file) {
    const auto check = [&](bool isGood) {
        if (!isGood) throw std::runtime_error(file.string() + ": " + SDL_GetError());
    };
    // ADPCM files end with a padded block. Without this hint SDL keeps the padding, and music stops for a moment whenever it
    // starts over. Set once, because clips are read on several threads.
    [[maybe_unused]] static const SDL_bool isPaddingCut = SDL_SetHint(SDL_HINT_WAVE_FACT_CHUNK, "truncate");
    SDL_AudioSpec form;
    Uint8* data = nullptr;
    Uint32 size = 0;
    check(SDL_LoadWAV(file.c_str(), &form, &data, &size) != nullptr);
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> wav(data, SDL_FreeWAV);

    // Files from the build have this format already.
    if (form.format == AUDIO_S16SYS && form.channels == 1 && form.freq == samplesPerSecond) {
        const auto* first = reinterpret_cast<const std::int16_t*>(data);
        return {.samples = {first, first + size / 2}};
    }

    const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> converter(
        SDL_NewAudioStream(form.format, form.channels, form.freq, AUDIO_S16SYS, 1, samplesPerSecond), SDL_FreeAudioStream);
    check(converter && SDL_AudioStreamPut(converter.get(), data, static_cast<int>(size)) == 0 &&
          SDL_AudioStreamFlush(converter.get()) == 0);
    Clip clip;
    clip.samples.resize(static_cast<std::size_t>(SDL_AudioStreamAvailable(converter.get())) / 2);
    SDL_AudioStreamGet(converter.get(), clip.samples.data(), static_cast<int>(clip.samples.size() * 2));
    return clip;
}

}
