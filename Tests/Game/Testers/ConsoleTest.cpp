#include <gtest/gtest.h>

#include "Engine/Interface/Label.h"
#include "Tests/Game/Gallery/SceneDriver.h"

namespace Game::Gallery {
namespace {

struct ConsoleVisitor : SceneDriver {
    ConsoleVisitor() { Open("Testers/Console"); }
    void Type(const std::string& text) { application.windowEvent.Fire(Engine::Drawing::TextEvent{text}); }
    void TakeBack(int letters) {
        for (int i = 0; i < letters; ++i) application.windowEvent.Fire(Engine::Drawing::KeyEvent{"Backspace", true});
    }
    // The first three visible lines of the list, each followed by "|".
    std::string Found() {
        Wait(0.1);
        std::map<float, std::string, std::greater<>> lines;
        Find(Panel + "Cheats/List/Content").ForEach<Engine::Label>([&](const Engine::Label& label) {
            if (label.IsActive()) lines[label.Owner().WorldPosition().y] = label.text;
        });
        std::string text;
        for (const auto& [place, line] : lines) {
            if (std::ranges::count(text, '|') < 3) text += line + "|";
        }
        return text;
    }
    const std::string Panel = "SafeArea/EditPanel/Panel/";
};

TEST(ConsoleTest, CheatsAreFoundByTheirNameAndByTheirGroup) {
    ConsoleVisitor driver;
    driver.Tap(driver.Panel + "Cheats/Search");
    driver.Type("curr");
    EXPECT_EQ(driver.Found(), "Currency|Add 10 hints|Remove 10 hints|");
    driver.Type("é");
    EXPECT_EQ(driver.Found(), "");
    driver.TakeBack(1);
    EXPECT_EQ(driver.Found(), "Currency|Add 10 hints|Remove 10 hints|");
    driver.TakeBack(4);
    driver.Type("  WIN l");
    EXPECT_EQ(driver.Found(), "Gameplay|Win Level|");
}

TEST(ConsoleTest, APinnedCheatAppearsInTheStrip) {
    ConsoleVisitor driver;
    driver.Tap(driver.Panel + "Cheats/Search");
    driver.Type("fill lives");
    driver.Wait(0.1);
    const std::string pinned = "SafeArea/Strip/PinnedScroll/Content/Cheat ([Lives] Fill lives)";
    const auto touchStar = [&] {
        Engine::Vector2 place;
        driver.Find(driver.Panel + "Cheats/List/Content").ForEach<Engine::Label>([&](const Engine::Label& label) {
            if (!label.IsActive() || label.text != "Fill lives") return;
            place = label.Owner().Parent()->Find("Star")->Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
        });
        driver.Tap(place);
    };
    EXPECT_THROW(driver.Find(pinned), std::runtime_error);
    touchStar();
    EXPECT_NO_THROW(driver.Find(pinned));
    touchStar();
    EXPECT_THROW(driver.Find(pinned), std::runtime_error);
}

}
}
