#include "Engine/Sound/Clip.h"

#include <fstream>
#include <memory>
#include <stdexcept>

#include <SDL.h>

namespace Engine::Sound {

// Returns an empty clip if the file isn't music that the build has packed.
static Clip ReadPacked(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    AdpcmHeader header;
    stream.read(reinterpret_cast<char*>(&header), sizeof header);
    if (!stream || header != AdpcmHeader(samplesPerSecond, header.samples)) return {};
    if (std::filesystem::file_size(file) != sizeof header + header.dataSize) return {};
    Clip clip{.packed = std::vector<Adpcm::Block>(header.dataSize / Adpcm::bytesInBlock), .packedLength = header.samples};
    stream.read(reinterpret_cast<char*>(clip.packed.data()), header.dataSize);
    if (!stream) return {};
    return clip;
}

Clip Clip::Read(const std::filesystem::path& file) {
    if (Clip music = ReadPacked(file); music.Length() > 0) return music;
    const auto check = [&](bool isGood) {
        if (!isGood) throw std::runtime_error(file.string() + ": " + SDL_GetError());
    };
    SDL_AudioSpec form;
    Uint8* data = nullptr;
    Uint32 size = 0;
    check(SDL_LoadWAV(file.c_str(), &form, &data, &size) != nullptr);
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> wav(data, SDL_FreeWAV);

    // Sounds that the build leaves unpacked have this format already.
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

std::span<const std::int16_t> Clip::From(std::size_t position, Adpcm::Samples& room) const {
    if (packed.empty()) return std::span(samples).subspan(position);
    const std::size_t block = position / room.size(), first = block * room.size();
    Adpcm().Unpack(packed[block], room);
    return std::span(room).first(std::min(room.size(), packedLength - first)).subspan(position - first);
}

}
