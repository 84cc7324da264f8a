#include "Game/Gallery/GalleryWindow.h"

#include <gtest/gtest.h>

#include "Engine/Interface/Label.h"
#include "Engine/Interface/RecyclingList.h"
#include "Tests/Game/Gallery/SceneDriver.h"

namespace Game::Gallery {
namespace {

using namespace Engine::Drawing;

struct GalleryWindowTest : testing::Test {
    void Press(const char* key) {
        driver.application.windowEvent.Fire(KeyEvent{key, true});
        driver.Wait(0.1);
    }
    std::string Shown() { return driver.gallery.CurrentScene().name; }

    SceneDriver driver;
    GalleryWindow window{driver.application, driver.gallery, "."};
};

TEST_F(GalleryWindowTest, AnySceneCanBeOpenedFromTheList) {
    driver.Open("Board/A hint");  // its simulated player must not tap the list of scenes
    Press("Tab");
    driver.Wait(6);
    driver.application.windowEvent.Fire(TextEvent{"win"});
    Press("Return");
    EXPECT_EQ(Shown(), "Gallery/Win");

    Press("Tab");
    driver.application.windowEvent.Fire(TextEvent{"controlx"});
    Press("Backspace");
    driver.Tap("Contents/Panel/List/Content/ContentsRow");
    EXPECT_EQ(Shown(), "Gallery/Controls");

    Press("Right");
    EXPECT_EQ(Shown(), "Gallery/Ease");
    Press("Tab");
    Press("Tab");
    EXPECT_EQ(Shown(), "Gallery/Ease");
}

}
}
