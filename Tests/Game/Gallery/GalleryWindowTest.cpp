#include "Game/Gallery/GalleryWindow.h"

#include <gtest/gtest.h>

#include "Engine/Interface/Label.h"
#include "Engine/Interface/RecyclingList.h"
#include "Tests/Game/Gallery/Visitor.h"

namespace Game::Gallery {
namespace {

using namespace Engine::Drawing;

struct GalleryWindowTest : testing::Test {
    void Press(const char* key) {
        visitor.application.windowEvent.Fire(KeyEvent{key, true});
        visitor.Wait(0.1);
    }
    std::string Shown() { return visitor.gallery.Present().name; }

    Visitor visitor;
    GalleryWindow window{visitor.application, visitor.gallery, "."};
};

TEST_F(GalleryWindowTest, AnySceneCanBeOpenedFromTheList) {
    visitor.Open("Board/A hint");  // plays by itself
    visitor.Wait(3);
    Press("Tab");
    visitor.application.windowEvent.Fire(TextEvent{"win"});
    Press("Return");
    EXPECT_EQ(Shown(), "Gallery/Win");

    Press("Tab");
    visitor.application.windowEvent.Fire(TextEvent{"controlx"});
    Press("Backspace");
    visitor.Tap("Contents/Panel/List/Content/ContentsRow");
    EXPECT_EQ(Shown(), "Gallery/Controls");

    Press("Right");
    EXPECT_EQ(Shown(), "Gallery/Ease");
    Press("Tab");
    Press("Tab");
    EXPECT_EQ(Shown(), "Gallery/Ease");
}

}
}
