#include <gtest/gtest.h>

#include <set>

#include "Engine/Assets/BuiltFolder.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Content/Audio/ButtonWithAudio.h"
#include "Game/Services/Content/Audio/IAudioService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Services::Audio {
namespace {

TEST(AudioSourceManagerTest, EachSoundHasAFile) {
    for (const Engine::EnumName& type : NamesOf(static_cast<AudioClipType*>(nullptr))) {
        const auto file = Engine::Assets::BuiltFolder / "sounds" / (std::string(type.name) + ".wav");
        EXPECT_TRUE(std::filesystem::exists(file)) << file;
    }
}

// Music is packed in blocks of a fixed size. The last block is filled up by repeating the last sample. The clip must
// leave out these repeated samples.
TEST(AudioSourceManagerTest, MusicStartsOverWithoutAPause) {
    for (const char* name : {"MainBackgroundMusic", "InGameBackgroundMusic", "LastMovesBackgroundMusic"}) {
        const auto music = Engine::Sound::Clip::Read(Engine::Assets::BuiltFolder / "sounds" / (std::string(name) + ".wav"));
        EXPECT_TRUE(music.samples.empty()) << name << " is unpacked, which takes four times the memory";
        ASSERT_GT(music.Length(), size_t{Engine::Sound::samplesPerSecond}) << name;
        Engine::Sound::Adpcm::Samples room;
        std::set<int16_t> last;
        for (size_t i = music.Length() - 200; i < music.Length(); ++i) last.insert(music.From(i, room).front());
        EXPECT_GT(last.size(), 50) << name;
    }
}

struct AudioServiceTest : testing::Test {
    TestPlayer player;
    IAudioService& service = player.Get<IAudioService>();
    AudioSourceManager& audio = player.Get<AudioSourceManager>();

    // Returns the highest amplitude.
    float Listen(float seconds) {
        std::vector<float> samples(static_cast<size_t>(seconds * Engine::Sound::samplesPerSecond));
        player.Get<Engine::Sound::Mixer>().Render(samples);
        float loudest = 0;
        for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
        return loudest;
    }
};

TEST_F(AudioServiceTest, AButtonPlaysASound) {
    auto& button = player.application.world.Root().AddChild("Button");
    auto& pressed = button.Add<Engine::Button>(player.application.tweens);
    button.Add<ButtonWithAudio>();
    pressed.clicked.Fire();
    EXPECT_GT(Listen(0.5f), 0.02f);
}

TEST_F(AudioServiceTest, SoundsAndMusicCanBeSwitchedOffSeparately) {
    std::vector<bool> heard;
    const auto listening = service.MusicStateChanged.Subscribe([&](bool isOn) { heard.push_back(isOn); });
    audio.PlayClip(AudioClipType::HouseClip);
    EXPECT_GT(Listen(0.5f), 0.02f);
    Listen(10);

    service.ChangeSoundState(false);
    audio.PlayClip(AudioClipType::HouseClip);
    audio.PlayRandomClip(AudioClipType::CardMoveClip);
    EXPECT_EQ(Listen(1), 0);
    EXPECT_TRUE(heard.empty());

    audio.PlayMusic(AudioClipType::MainBackgroundMusic);
    EXPECT_GT(Listen(4), 0.02f);
    service.ChangeMusicState(false);
    Listen(1.1f);
    EXPECT_EQ(Listen(1), 0);
    service.ChangeMusicState(true);
    EXPECT_GT(Listen(4), 0.02f) << "the music continues";
    EXPECT_EQ(heard, (std::vector<bool>{false, true}));

    // Music that is requested while music is off does not start when music is switched on.
    audio.StopMusic();
    service.ChangeMusicState(false);
    audio.PlayMusic(AudioClipType::InGameBackgroundMusic);
    service.ChangeMusicState(true);
    Listen(0.1f);
    EXPECT_EQ(Listen(2), 0);
    EXPECT_FALSE(player.Get<Saves::UserDataService>().Data().userSettings.soundEnabled);
}

TEST_F(AudioServiceTest, MusicThatIsStoppedWhileItLoadsDoesNotStart) {
    Engine::Worker worker(player.application.frame);
    audio.ReadMusicInBackground(worker, player.application.frame.Errors());
    audio.PlayMusic(AudioClipType::InGameBackgroundMusic);
    audio.StopMusic();
    worker.Finish();
    EXPECT_EQ(Listen(4), 0);

    audio.PlayMusic(AudioClipType::MainBackgroundMusic);
    audio.SetMusicEnabled(false);
    worker.Finish();
    EXPECT_EQ(Listen(4), 0);
    audio.SetMusicEnabled(true);
    EXPECT_GT(Listen(4), 0.02f);
}

}
}
