#include "Platform/Notifications/DesktopNotificationCenter.h"

#include <gtest/gtest.h>

#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Platform {
namespace {

using namespace std::chrono_literals;
using Engine::Drawing::FocusEvent;
using Engine::Drawing::PauseEvent;

struct DesktopNotificationCenterTest : testing::Test {
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr) { ADD_FAILURE(); }};
    Engine::Frame frame{clock, errors};
    Engine::Signal<const Engine::Drawing::WindowEvent&> windowEvent;
    Engine::TemporaryFolder folder;
    std::string started;
    std::unique_ptr<DesktopNotificationCenter> center =
        std::make_unique<DesktopNotificationCenter>(frame, windowEvent, folder.Path(), [this](auto command) {
            for (const std::string& argument : command) started += argument + "|";
            started += "\n";
            return true;
        });

    void Schedule(int32_t id, std::chrono::minutes in) {
        center->Schedule(
            {.id = id, .title = "Title", .text = "costs $5", .channelId = "Race.x", .fireTime = clock.UtcNow() + in});
    }
    std::string Pass(std::chrono::minutes time) {
        clock.Advance(static_cast<double>(std::chrono::seconds(time).count()));
        frame.Run(1);
        return std::exchange(started, {});
    }
    std::string Shown() const {
        return "sh|-c|busctl \"$@\" >> \"$0\"|" + (folder / "displayed-notifications").string() +
               "|--user|--|call|org.freedesktop.Notifications|/org/freedesktop/Notifications|org.freedesktop.Notifications|"
               "Notify|susssasa{sv}i|Quillbrook|0||Title|costs $5|0|0|-1|\n";
    }
};

TEST_F(DesktopNotificationCenterTest, DueNotificationsAppearOnlyWhileTheWindowHasNoFocus) {
    Schedule(0, 10min);
    EXPECT_EQ(Pass(11min), "") << "the player is in the game";
    Schedule(0, 10min);
    windowEvent.Fire(FocusEvent{false});
    EXPECT_EQ(Pass(9min), "");
    EXPECT_EQ(Pass(2min), Shown());
    EXPECT_EQ(Pass(60min), "");

    folder.Write("displayed-notifications", "u 12\nu 13\n");
    center->CancelDisplayed();
    EXPECT_NE(started.find("CloseNotification|u|12|\n"), std::string::npos);
    EXPECT_NE(started.find("CloseNotification|u|13|\n"), std::string::npos);
}

TEST_F(DesktopNotificationCenterTest, SystemTimersShowNotificationsWhileTheGameIsClosed) {
    center->CancelScheduled();
    EXPECT_EQ(std::exchange(started, {}), "systemctl|--user|--quiet|stop|quillbrook-*-*.timer|\n")
        << "timers of the last run";
    Schedule(3, 10min);
    windowEvent.Fire(PauseEvent{true});
    EXPECT_EQ(started, "") << "other listeners of this event may still replace the notification";
    const std::string timer = Pass(0min);
    EXPECT_TRUE(
        timer.starts_with("systemd-run|--user|--quiet|--unit=quillbrook-Race_x-3|"
                          "--on-calendar=2026-01-05 00:10:00 UTC|--|sh|-c|busctl \"$$@\" >> \"$$0\"|"))
        << timer;
    EXPECT_NE(timer.find("|costs $$5|"), std::string::npos) << timer;
    EXPECT_EQ(Pass(11min), "") << "the timer has shown it";

    windowEvent.Fire(PauseEvent{false});
    EXPECT_EQ(std::exchange(started, {}), "systemctl|--user|--quiet|stop|quillbrook-*-*.timer|\n");
    windowEvent.Fire(PauseEvent{true});
    Pass(0min);
    center->CancelScheduled();
    started.clear();
    Schedule(4, 10min);
    EXPECT_EQ(started, "") << "no timer is started yet, because the command that stops the old ones may still be running";
    center.reset();
    EXPECT_NE(started.find("--unit=quillbrook-Race_x-4|"), std::string::npos) << started;
    EXPECT_EQ(started.find("--unit=quillbrook-Race_x-3|"), std::string::npos) << started;
}

// A command that stops timers could also stop those that start a moment later.
TEST_F(DesktopNotificationCenterTest, ClosingTheGameOnlyStartsTimers) {
    center->CancelScheduled();
    started.clear();
    windowEvent.Fire(PauseEvent{true});
    center->DeleteChannel("Race.x");
    center->CancelScheduled();
    Schedule(5, 10min);
    center.reset();
    EXPECT_TRUE(started.starts_with("systemd-run|--user|--quiet|--unit=quillbrook-Race_x-5|")) << started;
}

}
}
