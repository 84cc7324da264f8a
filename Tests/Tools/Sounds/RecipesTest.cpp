#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tools/Sounds/Harmony.h"
#include "Tools/Sounds/Recipes.h"

#include <gtest/gtest.h>

namespace Tools::Sounds {

namespace {

class RecipesTest : public testing::Test {
protected:
    std::filesystem::path Write(const char* name, const char* text) {
        folder.Write(name, text);
        return folder / name;
    }

    Engine::TemporaryFolder folder;
    Recipes recipes{Write("instruments.txt",
                          "instrument organ\nattack 0.01\nrelease 0.4\ntone 1 1 60\n"
                          "instrument drum\ntone 1 1 0.2\nnoise 3 0.2 0.05 1\n")};
};

float LargestStep(const Samples& samples, std::size_t from, std::size_t to) {
    float largest = 0;
    for (std::size_t i = from; i + 1 < to; ++i) largest = std::max(largest, std::abs(samples[i + 1] - samples[i]));
    return largest;
}

}

TEST(Harmony, NotesAndChordsAreReadFromTheirNames) {
    EXPECT_EQ(ReadPitch("A4"), 69);
    EXPECT_EQ(ReadPitch("Bb3"), 58);
    EXPECT_EQ(ReadPitch("C#5"), 73);
    EXPECT_EQ(ReadPitch("Cb4"), ReadPitch("B3"));
    EXPECT_EQ(ReadPitch("B#4"), ReadPitch("C5"));
    EXPECT_NEAR(Frequency(81), 880, 0.01f);
    const Chord chord = Chord::Read("Bbmaj7/D");
    EXPECT_EQ(chord.Tone(0, 4), ReadPitch("D4"));
    EXPECT_EQ(chord.Tone(1, 4), ReadPitch("Bb3"));
    EXPECT_EQ(chord.Tone(4, 4), ReadPitch("A4"));
    EXPECT_EQ(chord.Tone(5, 4), ReadPitch("Bb4"));
    EXPECT_EQ(chord.CloseTone(4, 4), ReadPitch("A3"));
    EXPECT_EQ(Chord::Read("Cb").root, 11);
    for (const char* wrong : {"H4", "A", "A44", ""}) EXPECT_THROW(ReadPitch(wrong), std::runtime_error) << wrong;
    EXPECT_THROW(Chord::Read("Cbig"), std::runtime_error);
}

TEST_F(RecipesTest, MusicLoopsWithoutAnAudibleSeam) {
    const Sound music = recipes.PlayMusic(Write("Tune.txt",
                                                "tempo 120\nroom 0.3\nform A A\nsection A\nchords F C7\n"
                                                "organ 0.3 4 1+3\norgan 0.3 5 . A5 - C5 | G4 - - -\n"));
    EXPECT_EQ(music.name, "Tune");
    EXPECT_EQ(music.samples.size(), 4u * 2 * sampleRate);
    Samples twice = music.samples;
    twice.insert(twice.end(), music.samples.begin(), music.samples.end());
    const std::size_t seam = music.samples.size();
    EXPECT_LE(LargestStep(twice, seam - 100, seam + 100), LargestStep(music.samples, 0, seam));
    EXPECT_GT(Loudness({music.samples.end() - sampleRate / 10, music.samples.end()}), 0.01f);
}

// All sounds are made equally loud, unless a number follows the name: "Tap 0.5" is half as loud.
TEST_F(RecipesTest, EffectsAreEquallyLoudAndEndInSilence) {
    const auto sounds = recipes.PlayEffects(Write("effects.txt",
                                                  "sound Tap\n0 drum C5 0.1\nsound Tap 0.5\n0 drum 300 0.9\n"
                                                  "sound Slide\n0 organ C4>C5 1 0.3 # up\n"));
    ASSERT_EQ(sounds.size(), 3u);
    EXPECT_EQ(sounds[0].name, "Tap");
    EXPECT_EQ(sounds[1].name, "Tap.2");
    EXPECT_NEAR(Loudness(sounds[0].samples), Loudness(sounds[2].samples), 0.001f);
    EXPECT_NEAR(Loudness(sounds[0].samples), 2 * Loudness(sounds[1].samples), 0.001f);
    for (const Sound& sound : sounds) {
        EXPECT_LT(sound.samples.size(), 2u * sampleRate);
        EXPECT_LT(std::abs(sound.samples.back()), 0.001f);
    }
}

TEST_F(RecipesTest, ErrorsNameTheLineOrTheSound) {
    const std::pair<const char*, const char*> cases[] = {
        {"sound Tap\n0 violin C5 1\n", ":2: there is no instrument 'violin'"},
        {"sound Tap\n0 drum C5\n", ":2: expected"},
        {"sound Tap\nsoon drum C5 1\n", ":2: expected a number"},
        {"sound Tap\n", "Tap: the sound is silent"},
    };
    for (const auto& [text, message] : cases) {
        try {
            recipes.PlayEffects(Write("wrong.txt", text));
            ADD_FAILURE() << text;
        } catch (const std::exception& error) {
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
        }
    }
    try {
        recipes.PlayMusic(Write("Wrong.txt", "form A\nsection A\nchords F\norgan 0.3 4 1+3 - C5+H5 .\n"));
        ADD_FAILURE();
    } catch (const std::exception& error) {
        EXPECT_NE(std::string(error.what()).find("Wrong.txt:4: no note begins with 'H5'"), std::string::npos)
            << error.what();
    }
}

}
