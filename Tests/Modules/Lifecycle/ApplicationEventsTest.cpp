#include "Engine/Tasks/TaskSource.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"
#include "Modules/Sessions/SessionService.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Lifecycle {
namespace {

using Engine::Task;
using Engine::Drawing::FocusEvent;
using Engine::Drawing::PauseEvent;

struct ApplicationEventsTest : FrameworkTest {
    ApplicationEventsInvoker& events = container.Get<ApplicationEventsInvoker>();
    std::string log;

    struct Listener : IApplicationEventsListener {
        ApplicationEventsTest& test;
        std::string name;
        std::function<Task<>()> work;
        Engine::Subscription listening;

        Listener(ApplicationEventsTest& owner, std::string listenerName, ListenerPriorityLevel level,
                 std::function<Task<>()> listenerWork = {})
            : test(owner), name(std::move(listenerName)), work(std::move(listenerWork)),
              listening(test.events.AddListener(*this, level)) {}

        Task<> OnFocus(bool hasFocus) override { return Do(hasFocus ? "+focus " : "-focus "); }
        Task<> OnPause(bool isPaused) override { return Do(isPaused ? "-pause " : "+pause "); }
        Task<> Do(std::string what) {
            test.log += name + what;
            if (work) co_await work();
        }
    };
};

TEST_F(ApplicationEventsTest, EachEventAndPriorityLevelEndsBeforeTheNextBegins) {
    Engine::TaskSource<> saved;
    const Listener low(*this, "low", ListenerPriorityLevel::Low);
    const Listener normal(*this, "normal", ListenerPriorityLevel::Normal);
    const Listener slow(*this, "slow", ListenerPriorityLevel::High, [&]() -> Task<> { co_await saved.Wait(); });
    const Listener high(*this, "high", ListenerPriorityLevel::High);
    windowEvent.Fire(FocusEvent{false});
    windowEvent.Fire(PauseEvent{true});
    EXPECT_EQ(log, "slow-focus high-focus ");
    saved.SetValue();
    EXPECT_EQ(log, "slow-focus high-focus normal-focus low-focus slow-pause high-pause normal-pause low-pause ");
}

TEST_F(ApplicationEventsTest, ListenersThatFailOrAreRemovedDoNotDelayOthers) {
    const Listener fails(*this, "fails", ListenerPriorityLevel::High, []() -> Task<> {
        throw std::runtime_error("disk full");
        co_return;
    });
    auto leaves = std::make_unique<Listener>(*this, "leaves", ListenerPriorityLevel::High,
                                             [this]() -> Task<> { co_await frame.Seconds(1000); });
    std::optional<Listener> late;
    const Listener invites(*this, "invites", ListenerPriorityLevel::High, [&]() -> Task<> {
        if (!late) late.emplace(*this, "late", ListenerPriorityLevel::Low);
        co_return;
    });
    windowEvent.Fire(FocusEvent{false});
    windowEvent.Fire(FocusEvent{true});
    EXPECT_EQ(log, "fails-focus leaves-focus invites-focus ");
    leaves.reset();
    EXPECT_EQ(log, "fails-focus leaves-focus invites-focus fails+focus invites+focus late+focus ");
    EXPECT_TRUE(logger.Has("Error: Listener Listener failed handling Focus lifecycle event: disk full"));
}

TEST_F(ApplicationEventsTest, EachStartBeginsASessionAndEachReturnBeginsAFocusSession) {
    Sessions::SessionService first(events, preferences, clock);
    first.Initialize();
    EXPECT_EQ(first.SessionNumber(), 1);
    EXPECT_EQ(first.FocusSessionsNumber(), 1);
    clock.Advance(90.5);
    for (const bool isActive : {false, true}) {
        windowEvent.Fire(FocusEvent{isActive});
        windowEvent.Fire(PauseEvent{!isActive});
    }
    EXPECT_EQ(first.FocusSessionsNumber(), 2);
    EXPECT_EQ(first.FocusSessionStartTime(), clock.UtcNow());
    EXPECT_EQ(first.SecondsSinceSessionStart(), 90);

    // The number of focus sessions is only saved when the game goes to the background. That happened during focus
    // session 1, so the restarted game continues with 2.
    Engine::Files::Preferences kept(folder / "preferences", reporter);
    Sessions::SessionService second(events, kept, clock);
    second.Initialize();
    EXPECT_EQ(second.SessionNumber(), 2);
    EXPECT_EQ(second.FocusSessionsNumber(), 2);
}

}
}
