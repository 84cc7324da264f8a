#include <gtest/gtest.h>

#include <set>

#include "Engine/Interface/Button.h"
#include "Game/Services/Content/Audio/ButtonWithAudio.h"
#include "Tests/Game/Gallery/SceneDriver.h"

namespace Game::Gallery {
namespace {

// Names of buttons that don't need a ButtonWithAudio.
const std::set<std::string> MuteButtons{
    // These are large areas, most of them the whole screen. A touch anywhere in them skips or closes something.
    "Screen", "TapCatcher", "Next", "Elsewhere", "Continue", "StripBackdrop", "StarterBoosterSkip", "Lanes",
    // These have sounds of their own: cards, cells of the digging event, artworks, buildings.
    "Pile", "Restore", "Cell", "Cover", "GalleryArtwork", "Buy", "TooDear",
    // These belong to the tools of testers and to the gallery.
    "Cheat", "Star", "ContentsRow"};

TEST(EverySceneTest, EverySceneHasAllItsPicturesAndButtonSounds) {
    SceneDriver driver(540, 960);
    std::set<std::string> missing;
    driver.application.sprites.onMissing = [&](std::string_view name) { missing.emplace(name); };
    for (size_t i = 0; i < driver.gallery.Scenes().size(); ++i) {
        const std::string name = driver.gallery.Scenes()[i].name;
        SCOPED_TRACE(name);
        driver.gallery.Open(name);
        EXPECT_EQ(driver.gallery.Problem(), "");
        driver.Wait(0.1);
        EXPECT_EQ(std::exchange(missing, {}), std::set<std::string>());
        std::set<std::string> mute;
        driver.application.world.Root().ForEach<Engine::Button>([&](const Engine::Button& button) {
            const Engine::Object& owner = button.Owner();
            if (!owner.Get<Services::Audio::ButtonWithAudio>() && !MuteButtons.contains(owner.Name()))
                mute.insert(owner.Name());
        });
        EXPECT_EQ(mute, std::set<std::string>());
    }
}

TEST(EverySceneTest, ASceneThatCannotBeOpenedReportsItsError) {
    SceneDriver driver(540, 960);
    driver.gallery.Open({.name = "Broken", .open = [](Engine::Application&) -> std::shared_ptr<void> {
                             throw std::runtime_error("half a template");
                         }});
    EXPECT_EQ(driver.gallery.Problem(), "half a template");
    driver.gallery.Open("Gallery/Controls");
    EXPECT_EQ(driver.gallery.Problem(), "");
}

}
}
