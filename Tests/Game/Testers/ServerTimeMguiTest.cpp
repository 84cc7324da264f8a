#include "Engine/Interface/Label.h"
#include "Tests/Game/Gallery/SceneDriver.h"

#include <gtest/gtest.h>

namespace Game::Gallery {
namespace {

struct ClockVisitor : SceneDriver {
    ClockVisitor() { Open("Testers/ServerTime"); }
    void Press(const std::string& button) {
        Tap(PlaceOf("SafeArea/Panel/" + button));
        Wait(0.3);
    }
    void Type(const std::string& part, const std::string& text) {
        Press("Known/Parts/" + part + "/Field");
        for (int i = 0; i < 4; ++i) application.windowEvent.Fire(Engine::Drawing::KeyEvent{"Backspace", true});
        application.windowEvent.Fire(Engine::Drawing::TextEvent{text});
        application.windowEvent.Fire(Engine::Drawing::KeyEvent{"Return", true});
    }
    std::string Read(const std::string& label) { return Get<Engine::Label>("SafeArea/Panel/Known/" + label).text; }
    std::string Time() { return Read("Shifted").substr(23); }
};

TEST(ServerTimeMguiTest, TheClockCanBeShiftedInStepsAndSetToATypedTime) {
    ClockVisitor driver;
    const std::string now = driver.Time();
    driver.Press("Known/Days/More");
    driver.Press("Known/Hours/Less");
    EXPECT_EQ(driver.Read("Shift"), "Shift (seconds): 82800");

    driver.Type("Year", "2a0b2c7d9");
    driver.Type("Month", "2");
    driver.Type("Day", "29");
    driver.Press("Known/Apply");
    EXPECT_EQ(driver.Read("Fault"), "Invalid date/time");
    driver.Type("Day", "");
    driver.Press("Known/Apply");
    EXPECT_EQ(driver.Read("Fault"), "All fields are required");
    EXPECT_EQ(driver.Read("Shift"), "Shift (seconds): 82800");
    driver.Type("Day", "28");
    driver.Type("Hour", "7");
    driver.Type("Minute", "05");
    driver.Press("Known/Apply");
    EXPECT_EQ(driver.Read("Fault"), "");
    EXPECT_EQ(driver.Time().substr(0, 16), "2027-02-28 07:05");
    EXPECT_EQ(driver.Read("Parts/Month/Field/Text"), "02");

    driver.Press("Known/Others/Reset");
    EXPECT_EQ(driver.Time().substr(0, 13), now.substr(0, 13));
    driver.Press("Collapse");
    EXPECT_FALSE(driver.Find("SafeArea/Panel/Known").IsActive());
    driver.Press("Collapse");
    EXPECT_TRUE(driver.Find("SafeArea/Panel/Known").IsActive());
}

}
}
