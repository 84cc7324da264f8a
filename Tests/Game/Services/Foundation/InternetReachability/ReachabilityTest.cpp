/*
 * Checks how the game finds out whether the network and the server can be reached, and what it
 * does with actions that need them. The fixture joins real providers to a simulated device, a fake
 * time server and a fake popup. A test changes device.network or backend.isUp, lets simulated time
 * pass with Run, and then looks at the results, the number of requests and the popup. A request
 * for the server's time doubles as the check that the server is reachable, so both uses share the
 * count in Backend.
 */
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Foundation/Time/LocalServerTimeProvider.h"
#include "Game/Services/Foundation/Time/ServerTimeAndReachabilityProvider.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::InternetReachability {
namespace {

using Engine::Task;
using Platform::NetworkReachability;

// Answers on the next frame with the time 1000, or with 0, which the callers treat as a failure. A
// request is counted before the wait, but isUp is read after it, so a change made in between still
// decides the answer.
struct Backend : Velmora::ServerTime::ServerTimeService {
    Backend(Engine::Files::Preferences& preferences, Engine::Frame& frame, Velmora::Logging::ILogger& logger)
        : ServerTimeService({"time", "uptime"}, preferences, frame, logger), gameFrame(frame) {}
    Task<double> RequestTime(Velmora::Http::RequestRetryService, Engine::CancellationToken) override {
        ++requests;
        co_await gameFrame.Next();
        co_return isUp ? 1000 : 0;
    }
    Engine::Frame& gameFrame;
    bool isUp = true;
    int requests = 0;
};

struct Popup : INoInternetPopupService {
    Task<> ShowAsync(NoInternetPopupPayload payload) override {
        // Makes a test fail if the handler opens the popup again without closing it first.
        if (shown) throw std::runtime_error("already shown");
        shown = std::move(payload);
        co_return;
    }
    Task<> CloseAsync() override {
        shown.reset();
        co_return;
    }
    Task<> ShowStillOfflineAsync(std::string text) override {
        stillOfflineText = std::move(text);
        co_return;
    }
    // Needs a popup that is shown. The old text is cleared first, so that a text found afterwards
    // comes from this press.
    void PressRetry() {
        stillOfflineText.clear();
        shown->onRetry();
    }
    std::optional<NoInternetPopupPayload> shown;
    std::string stillOfflineText;
};

// The members are created in the order of their declaration, and later ones take earlier ones as
// constructor arguments, so the order must be kept.
struct ReachabilityTest : Velmora::FrameworkTest {
    Platform::Device device;
    InternetReachabilityProvider internet{device};
    Backend backend{preferences, frame, logger};
    Time::ServerTimeAndReachabilityProvider server{backend, internet, clock};
    Popup popup;
    OnlineActionHandler online{internet, server, popup, frame, logger};
    int runs = 0;
    std::function<void()> action = [this] { ++runs; };

    template <class T>
    T Finish(Task<T> task) {
        // A tenth of a second is enough for the fake server's answer, which takes one frame. Take
        // then expects a finished task.
        Run(0.1);
        return task.Take();
    }
};

TEST_F(ReachabilityTest, AServerCheckIsRepeatedOnlyAfterACooldown) {
    backend.isUp = false;
    EXPECT_FALSE(Finish(server.IsServerReachable()));
    backend.isUp = true;
    // The failure is remembered: about 9.1 s after the request the server is up again, yet the
    // answer is still false and nothing is sent. One more second brings it past 10 s, and the next
    // call sends a request.
    Run(9);
    EXPECT_FALSE(Finish(server.IsServerReachable()));
    EXPECT_EQ(backend.requests, 1);
    Run(1);
    // Both calls are made before the answer arrives and share one request, so the count goes from
    // 1 to 2 and not to 3.
    auto first = server.IsServerReachable();
    auto second = server.IsServerReachable();
    EXPECT_TRUE(Finish(std::move(first)));
    EXPECT_TRUE(second.Take());
    EXPECT_EQ(backend.requests, 2);

    // Waits out the cooldown, as the good answer would otherwise be used again.
    Run(11);
    device.network = NetworkReachability::None;
    backend.isUp = false;
    EXPECT_FALSE(Finish(server.IsServerReachable())) << "a new request is sent, and it fails";
    EXPECT_TRUE(server.SyncedTime()) << "the time is still known";
}

// Without a network even a forced update sends nothing. With one, the first update makes a
// request, the second is content with the known time, and a forced one asks again. OnTimeSynced is
// raised for the first of these and not repeated by the forced one.
TEST_F(ReachabilityTest, TheTimeIsRequestedOnlyWithANetworkAndAgainOnlyIfForced) {
    int syncs = 0;
    const auto subscription = server.OnTimeSynced.Subscribe([&] { ++syncs; });
    device.network = NetworkReachability::None;
    Finish(server.ForceUpdateServerTimeAsync());
    EXPECT_FALSE(Finish(server.UpdateServerTimeOrReturnAsync()));
    EXPECT_EQ(backend.requests, 0);
    device.network = NetworkReachability::CarrierNetwork;
    EXPECT_FALSE(server.SyncedUtcTime());
    EXPECT_TRUE(Finish(server.UpdateServerTimeOrReturnAsync()));
    // At least 1000 and not exactly 1000, because the clock has moved on since the answer.
    EXPECT_GE(server.SyncedUtcTime(), Engine::UtcTime(std::chrono::seconds(1000)));
    EXPECT_TRUE(Finish(server.UpdateServerTimeOrReturnAsync()));
    EXPECT_EQ(backend.requests, 1);
    Finish(server.ForceUpdateServerTimeAsync());
    EXPECT_EQ(backend.requests, 2);
    EXPECT_EQ(syncs, 1);
    // A new provider knows the time without a request, so the time is kept outside the provider.
    EXPECT_TRUE(Time::ServerTimeAndReachabilityProvider(backend, internet, clock).SyncedUtcTime());
}

TEST_F(ReachabilityTest, TheLocalServerTimeCanBeShifted) {
    Time::LocalServerTimeProvider local(backend, internet);
    EXPECT_FALSE(local.LocalServerTime());
    Finish(local.UpdateLocalServerTimeOrReturnAsync());
    Finish(local.UpdateLocalServerTimeOrReturnAsync());
    EXPECT_EQ(backend.requests, 1);
    const auto before = *local.LocalServerTime();
    // No time passes between the two readings, so their difference is exactly the shift.
    local.SetShiftLocalServerTime(std::chrono::hours(1));
    EXPECT_EQ(*local.LocalServerTime() - before, std::chrono::hours(1));
}

TEST_F(ReachabilityTest, ChangesOfTheNetworkAreReported) {
    InternetReachabilityPollingService polling(internet, frame, logger);
    // This subscriber throws at each report, to show that the exception is logged and the other
    // events are still raised.
    const auto broken = polling.ReachabilityChanged.Subscribe([](bool) { throw std::runtime_error("no window"); });
    const auto online = polling.WentOnline.Subscribe([this] { logger.lines.push_back("online"); });
    const auto offline = polling.WentOffline.Subscribe([this] { logger.lines.push_back("offline"); });
    Run(5);
    device.network = NetworkReachability::None;
    Run(0.5);
    EXPECT_TRUE(polling.IsReachable()) << "the network is checked once a second";
    Run(5);
    EXPECT_FALSE(polling.IsReachable());
    device.network = NetworkReachability::LocalNetwork;
    Run(5);
    const std::string fault = "Error: Error in ReachabilityChanged subscribers: no window\n";
    // The three faults are the initial state, the loss and the return of the network.
    // ReachabilityChanged comes before WentOffline or WentOnline, and the initial state raises
    // neither of those two.
    EXPECT_EQ(Log(), "Information: Initial reachability: true\n" + fault + fault + "offline\n" + fault + "online\n");
}

TEST_F(ReachabilityTest, AnOnlineActionCanBeRetriedFromThePopup) {
    EXPECT_TRUE(online.TryRunOnlineAction(action, "shop"));
    // An empty action counts as done, but an action that throws is logged and gives false.
    EXPECT_TRUE(online.TryRunOnlineAction(nullptr, "shop"));
    EXPECT_FALSE(online.TryRunOnlineAction([] { throw std::runtime_error("sold out"); }, "shop"));
    EXPECT_TRUE(logger.Has("OnlineActionHandler Error during action handling - sold out"));
    EXPECT_EQ(runs, 1);

    device.network = NetworkReachability::None;
    EXPECT_FALSE(online.TryRunOnlineAction(action, "shop"));
    EXPECT_EQ(popup.shown->placement, "shop");
    EXPECT_FALSE(popup.shown->showAsServerUnavailable);
    popup.PressRetry();
    // A press closes the popup even if the network is still away, and the text tells why the
    // action did not run.
    EXPECT_FALSE(popup.shown);
    EXPECT_EQ(popup.stillOfflineText, "NoInternet/Network");
    EXPECT_EQ(runs, 1);

    Engine::CancellationSource owner;
    EXPECT_FALSE(online.TryRunOnlineAction(action, "shop", owner.Token()));
    device.network = NetworkReachability::LocalNetwork;
    // The network is back, so the cancelled token is the one thing that keeps the retry from
    // running the action.
    owner.Cancel();
    popup.PressRetry();
    EXPECT_EQ(runs, 1) << "the action was cancelled";

    backend.isUp = false;
    EXPECT_FALSE(Finish(online.TryRunOnlineAndServerActionAsync(action, "offer")));
    EXPECT_TRUE(popup.shown->showAsServerUnavailable);
    popup.PressRetry();
    EXPECT_EQ(popup.stillOfflineText, "NoInternet/Server");
    EXPECT_FALSE(Finish(online.TryRunOnlineAndServerActionAsync(action, "offer")));
    backend.isUp = true;
    // The failed check is remembered for a while, so the retry must come after the cooldown. The
    // second of time after the press lets the answer arrive.
    Run(11);
    popup.PressRetry();
    Run(1);
    EXPECT_EQ(popup.stillOfflineText, "");
    EXPECT_EQ(runs, 2);
    EXPECT_TRUE(Finish(online.TryRunOnlineAndServerActionAsync(action, "offer")));
    EXPECT_EQ(runs, 3);
}

TEST_F(ReachabilityTest, AnActionWaitsForItsConditionUntilATimeout) {
    bool isLoaded = false;
    int looks = 0;
    const auto start = [&](double timeout, Engine::CancellationToken token = {}) {
        // The comma counts the look and then returns isLoaded, which is read anew each time.
        return online.TryRunOnlineActionWithRetryAsync(action, [&] { return ++looks, isLoaded; }, "moves", token, timeout);
    };
    auto loads = start(7);
    Run(1.1);
    // The looks are at 0, 0.3, 0.6 and 0.9 s. Setting isLoaded has no effect until the next one,
    // at 1.2 s.
    EXPECT_EQ(looks, 4) << "the condition is checked every 0.3 s";
    isLoaded = true;
    EXPECT_EQ(runs, 0);
    Run(0.3);
    EXPECT_TRUE(loads.Take());
    EXPECT_EQ(runs, 1);

    isLoaded = false;
    Engine::CancellationSource left;
    auto leaves = start(7, left.Token());
    left.Cancel();
    // Leaving is no failure to tell the player about, so no popup appears.
    EXPECT_FALSE(Finish(std::move(leaves)));
    EXPECT_FALSE(popup.shown);

    auto waits = start(7);
    Run(7.5);
    EXPECT_FALSE(waits.Take());
    EXPECT_TRUE(popup.shown->showAsNoVideo) << "there is a network, but no video";
    popup.PressRetry();
    // The condition still does not hold, yet after the press the action has run a second time. The
    // retry does not wait for the condition again.
    EXPECT_EQ(runs, 2);
    EXPECT_EQ(popup.stillOfflineText, "NoInternet/NoVideo");
    isLoaded = true;
    device.network = NetworkReachability::None;
    // With a timeout of 0 the result is there without a frame. The lost network takes precedence
    // over the condition, so the popup is not about a video.
    EXPECT_FALSE(start(0).Take());
    EXPECT_FALSE(popup.shown->showAsNoVideo);
}

}
}
