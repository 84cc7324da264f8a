#include "Engine/Interface/Label.h"
#include "Tests/Game/Gallery/Visitor.h"

#include <gtest/gtest.h>

namespace Game::Gallery {
namespace {

struct ClockVisitor : Visitor {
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
    ClockVisitor visitor;
    const std::string now = visitor.Time();
    visitor.Press("Known/Days/More");
    visitor.Press("Known/Hours/Less");
    EXPECT_EQ(visitor.Read("Shift"), "Shift (seconds): 82800");

    visitor.Type("Year", "2a0b2c7d9");
    visitor.Type("Month", "2");
    visitor.Type("Day", "29");
    visitor.Press("Known/Apply");
    EXPECT_EQ(visitor.Read("Fault"), "Invalid date/time");
    visitor.Type("Day", "");
    visitor.Press("Known/Apply");
    EXPECT_EQ(visitor.Read("Fault"), "All fields are required");
    EXPECT_EQ(visitor.Read("Shift"), "Shift (seconds): 82800");
    visitor.Type("Day", "28");
    visitor.Type("Hour", "7");
    visitor.Type("Minute", "05");
    visitor.Press("Known/Apply");
    EXPECT_EQ(visitor.Read("Fault"), "");
    EXPECT_EQ(visitor.Time().substr(0, 16), "2027-02-28 07:05");
    EXPECT_EQ(visitor.Read("Parts/Month/Field/Text"), "02");

    visitor.Press("Known/Others/Reset");
    EXPECT_EQ(visitor.Time().substr(0, 13), now.substr(0, 13));
    visitor.Press("Collapse");
    EXPECT_FALSE(visitor.Find("SafeArea/Panel/Known").IsActive());
    visitor.Press("Collapse");
    EXPECT_TRUE(visitor.Find("SafeArea/Panel/Known").IsActive());
}

}
}
