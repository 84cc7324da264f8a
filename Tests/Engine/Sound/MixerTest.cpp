#include "Engine/Sound/Mixer.h"
#include "Engine/Sound/Speaker.h"
#include "Tests/Engine/Files/TemporaryFolder.h"

#include <chrono>
#include <fstream>
#include <thread>

#include <gtest/gtest.h>

namespace Engine::Sound {

namespace {

std::shared_ptr<const Clip> Steady(float value, float seconds) {
    auto clip = std::make_shared<Clip>();
    clip->samples.assign(static_cast<std::size_t>(seconds * samplesPerSecond), static_cast<std::int16_t>(value * 32768));
    return clip;
}

// A clip that rises from 0 to 0.5, so that its value shows the current position.
std::shared_ptr<const Clip> Rising(float seconds) {
    auto clip = std::make_shared<Clip>(*Steady(0, seconds));
    for (std::size_t i = 0; i < clip->samples.size(); ++i) {
        clip->samples[i] = static_cast<std::int16_t>(i * 16384 / clip->samples.size());
    }
    return clip;
}

// Renders this many seconds and returns the last sample.
float After(Mixer& mixer, float seconds) {
    std::vector<float> samples(static_cast<std::size_t>(std::lround(seconds * samplesPerSecond)));
    mixer.Render(samples);
    return samples.back();
}

}

TEST(Mixer, OverlappingSoundsAreAddedWithTheirVolumes) {
    Mixer mixer;
    mixer.Play(Steady(0.2f, 1));
    EXPECT_NEAR(After(mixer, 0.5f), 0.2f, 0.001f);
    mixer.Play(Steady(0.2f, 1), 0.5f);
    EXPECT_NEAR(After(mixer, 0.4f), 0.3f, 0.001f);
    EXPECT_NEAR(After(mixer, 0.2f), 0.1f, 0.001f);
    mixer.SetSoundVolume(0.5f);
    EXPECT_NEAR(After(mixer, 0.1f), 0.05f, 0.001f);
    mixer.StopSounds();
    EXPECT_EQ(After(mixer, 0.1f), 0);

    mixer.SetSoundVolume(1);
    for (int i = 0; i < 100; ++i) mixer.Play(Steady(0.5f, 1));
    EXPECT_LE(After(mixer, 0.1f), 1);
}

TEST(Mixer, TheSameSoundAtTheSameMomentIsHeardOnce) {
    Mixer mixer;
    const auto clip = Steady(0.2f, 1);
    for (int i = 0; i < 5; ++i) mixer.Play(clip, 0.5f);
    After(mixer, 0.016f);
    mixer.Play(clip);
    EXPECT_NEAR(After(mixer, 0.1f), 0.2f, 0.001f);
    mixer.Play(clip);
    EXPECT_NEAR(After(mixer, 0.1f), 0.4f, 0.001f);
    // A sound that was stopped right after its start can be played again at once.
    mixer.StopSounds();
    mixer.Play(clip);
    mixer.StopSounds();
    mixer.Play(clip);
    EXPECT_NEAR(After(mixer, 0.1f), 0.2f, 0.001f);
}

TEST(Mixer, MusicLoopsAndFadesIntoTheNextTrack) {
    Mixer mixer;
    const auto first = Steady(0.4f, 0.3f), second = Steady(0.2f, 0.3f);
    mixer.PlayMusic(first, 1);
    EXPECT_NEAR(After(mixer, 0.5f), 0.2f, 0.01f);
    EXPECT_NEAR(After(mixer, 1), 0.4f, 0.001f);
    mixer.PlayMusic(second, 1);
    EXPECT_NEAR(After(mixer, 0.5f), 0.3f, 0.01f);
    // The volume does not jump if the first track returns in the middle of the fade.
    mixer.PlayMusic(first, 1);
    EXPECT_NEAR(After(mixer, 0.01f), 0.3f, 0.01f);
    EXPECT_NEAR(After(mixer, 1), 0.4f, 0.001f);
    mixer.StopMusic(1);
    EXPECT_NEAR(After(mixer, 0.5f), 0.2f, 0.01f);
    EXPECT_EQ(After(mixer, 0.6f), 0);
    mixer.ResumeMusic(1);
    EXPECT_EQ(After(mixer, 1), 0);
}

TEST(Mixer, MusicContinuesWhereItWasPaused) {
    Mixer mixer;
    const auto track = Rising(10);
    mixer.PlayMusic(track, 0);
    const float before = After(mixer, 5);
    mixer.PlayMusic(track, 0);
    EXPECT_NEAR(After(mixer, 0.1f), before, 0.01f);
    mixer.PauseMusic(0.1f);
    EXPECT_EQ(After(mixer, 3), 0);
    mixer.PlayMusic(track, 0);
    EXPECT_NEAR(After(mixer, 0.1f), before, 0.02f);
}

// The music ends in the middle of a block of compressed samples. The unused rest of that block must not be played.
TEST(Mixer, CompressedMusicLoopsWithoutAClick) {
    constexpr std::size_t length = 100 * 480;
    const auto wave = [](std::size_t i) { return 0.5f * std::sin(static_cast<float>(i % 480) / 480 * 6.2831853f); };
    Adpcm coder;
    std::vector<Adpcm::Block> blocks;
    for (std::size_t first = 0; first < length; first += Adpcm::samplesInBlock) {
        Adpcm::Samples samples;
        for (std::size_t i = 0; i < samples.size(); ++i) {
            samples[i] = first + i < length ? static_cast<std::int16_t>(wave(first + i) * 32767) : std::int16_t{0};
        }
        blocks.push_back(coder.Pack(samples));
    }
    const TemporaryFolder folder;
    const auto file = folder / "music.wav";
    const AdpcmHeader header(samplesPerSecond, length);
    std::ofstream(file, std::ios::binary)
        .write(reinterpret_cast<const char*>(&header), sizeof header)
        .write(reinterpret_cast<const char*>(blocks.data()), static_cast<std::streamsize>(blocks.size() * sizeof blocks[0]));

    const auto music = std::make_shared<Clip>(Clip::Read(file));
    EXPECT_TRUE(music->samples.empty());
    Mixer mixer;
    mixer.PlayMusic(music, 0);
    std::vector<float> heard(3 * length);
    mixer.Render(heard);
    for (std::size_t i = 480; i < heard.size(); ++i) ASSERT_NEAR(heard[i], wave(i), 0.02f) << i;
}

TEST(Clip, ReadConvertsWavFilesToTheMixersFormat) {
    const TemporaryFolder folder;
    const auto file = folder / "clip.wav";
    const auto write = [&](std::string_view data) { folder.Write("clip.wav", data); };
    // 100 samples with two channels and 8 bits, 24000 per second.
    std::string wav("RIFF\xEC\0\0\0WAVEfmt \x10\0\0\0\x01\0\x02\0\xC0\x5D\0\0\x80\xBB\0\0\x02\0\x08\0data\xC8\0\0\0", 44);
    write(wav + std::string(200, '\xC0'));
    const Clip clip = Clip::Read(file);
    EXPECT_EQ(clip.samples.size(), 200u);
    EXPECT_NEAR(clip.samples[100], 16384, 200);

    write("no sound at all");
    EXPECT_THROW(Clip::Read(file), std::runtime_error);
    EXPECT_THROW(Clip::Read(file.string() + "x"), std::runtime_error);
}

TEST(Speaker, ASpeakerPlaysTheSoundsOfItsMixer) {
    Mixer mixer;
    const auto clip = Steady(0.2f, 0.2f);
    mixer.Play(clip);
    const Speaker speaker(mixer);
    ASSERT_TRUE(speaker.IsOpen());
    // The speaker's thread plays the clip to its end. After that, the mixer renders only silence.
    std::array<float, 1> next{1};
    for (int i = 0; i < 500 && next[0] != 0; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        mixer.Render(next);
    }
    EXPECT_EQ(next[0], 0);
}

}
