#include "Game/Services/Foundation/Time/InactivityService.h"

#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::Time {
namespace {

struct InactivityServiceTest : Velmora::FrameworkTest {
    InactivityService service{frame};
    // The fired signals, each with the seconds since `start`, such as "idle 15 bounce 15".
    std::string heard;
    double start = clock.Seconds();
    std::vector<Engine::Subscription> subscriptions;

    InactivityServiceTest() {
        const auto listen = [&](auto& signal, std::string name) {
            subscriptions.push_back(signal.Subscribe([this, name] { Hear(name); }));
        };
        listen(service.BecameIdle, "idle");
        listen(service.BecameActive, "active");
        listen(service.BounceRequested, "bounce");
        subscriptions.push_back(
            service.PauseSourceAdded.Subscribe([this](const std::string& source) { Hear("+" + source); }));
        subscriptions.push_back(
            service.PauseSourceRemoved.Subscribe([this](const std::string& source) { Hear("-" + source); }));
    }

    void Hear(const std::string& what) {
        char seconds[16];
        std::snprintf(seconds, sizeof seconds, " %g ", clock.Seconds() - start);
        heard += what + seconds;
    }

    std::string After(double seconds) {
        Run(seconds);
        return std::exchange(heard, {});
    }
};

TEST_F(InactivityServiceTest, TheHintButtonIsToldToBounceWhileThePlayerIsIdle) {
    EXPECT_EQ(After(60), "") << "no level has started yet";
    service.Start();
    start = clock.Seconds();
    EXPECT_EQ(After(10), "");
    service.NotifyUserActivity();
    EXPECT_EQ(After(21), "idle 25 bounce 25 bounce 27.5 bounce 30 ");
    service.NotifyUserActivity();
    service.NotifyUserActivity();
    EXPECT_EQ(After(14), "active 31 ");
    EXPECT_EQ(After(1), "idle 46 bounce 46 ");
    service.Stop();
    service.Start();
    EXPECT_TRUE(service.IsIdle());
    EXPECT_EQ(After(3), "bounce 48.5 ");
}

TEST_F(InactivityServiceTest, TheIdleDelayRestartsWhenAllPauseSourcesHaveResumed) {
    service.Pause("Menu");
    service.Start();
    EXPECT_FALSE(service.IsPaused());
    After(14);
    service.Pause("Menu");
    service.Pause("Menu");
    service.Pause("Advertisement");
    service.Resume("Shop");
    After(60);
    service.Resume("Menu");
    EXPECT_EQ(After(1), "-Menu 74 ");
    service.Resume("Advertisement");
    EXPECT_EQ(After(16), "-Advertisement 75 idle 90 bounce 90 ");
    service.Pause("Menu");
    service.Pause("Shop");
    After(10);
    service.Stop();
    EXPECT_EQ(After(60), "-Menu 101 -Shop 101 ");
    EXPECT_FALSE(service.IsPaused());

    service.Start();
    service.SetIdleDelay(3);
    service.SetPulseInterval(1);
    service.NotifyUserActivity();
    service.Pause();
    EXPECT_TRUE(service.IsPaused());
    service.Resume();
    EXPECT_EQ(After(5), "active 161 + 161 - 161 idle 164 bounce 164 bounce 165 bounce 166 ");
}

}
}
