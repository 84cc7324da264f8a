#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/PresenterControllerBase.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game {
namespace {

using namespace Velmora::Windows;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr WindowId Ask{"Ask"}, Other{"Other"}, Screen{"Screen"}, Broken{"Broken"}, Busy{"Busy"}, Endless{"Endless"};

struct AskPayload {
    Answer<int32_t> answer;
    std::string failsIn;
    bool closesWhileOpening = false;
};

struct Calls {
    std::vector<std::string> names;
};

struct IAskView : IContract {
    Signal<> ClosePressed, ApplyPressed;
    std::string failsIn;
};
struct AskView : GameAnimatedWindowView, IAskView {
    Calls* calls = nullptr;
    void Say(const char* name) {
        if (calls) calls->names.push_back(std::string("view ") + name);
        if (failsIn == name) throw std::runtime_error("it fails in " + failsIn);
    }
    void Initialize() override { Say("Initialize"); }
    void AfterShow() override { Say("AfterShow"); }
    void Release() override { Say("Release"); }
    void Dispose() override { Say("Dispose"); }
    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Button> m_apply{this, "Apply", ApplyPressed, Blocked::DuringShow};
};
struct ScreenView : AskView {
    ScreenView() { windowType = WindowType::Fullscreen; }
};
struct BrokenView : AskView {
    Control<Label> m_price{this, "Price"};
    Control<Slider> m_volume{this, "Volume"};
};

template <class TView>
struct AskPresenter : Presenter<IAskView, AskPayload> {
    using Presenter::Presenter;
    Calls& calls = Get();
    void Say(const char* name) {
        calls.names.push_back(std::string("presenter ") + name);
        if (Payload().failsIn == std::string("presenter ") + name) throw std::runtime_error("it fails");
    }
    void Initialize() override {
        View().failsIn = Payload().failsIn;
        dynamic_cast<AskView&>(View()).calls = &calls;
        On(View().ClosePressed, [this] { return CloseAsync(); });
        On(View().ApplyPressed, [this]() -> Task<> {
            co_await CloseAsync();
            co_await Get<Engine::Frame>().Seconds(0.5);
            Payload().answer.SetValue(7);
        });
        if (Payload().closesWhileOpening) Run(CloseAsync());
        Say("Initialize");
    }
    void Activate() override { Say("Activate"); }
    void Deactivate() override { Say("Deactivate"); }
    void Release() override { Say("Release"); }
    void Dispose() override { calls.names.emplace_back("presenter Dispose"); }
};

// Calls the view once more while the presenter is being destroyed.
struct BusyPresenter : AskPresenter<BusyPresenter> {
    using AskPresenter::AskPresenter;
    void Initialize() override {
        AskPresenter::Initialize();
        helper.Run([](BusyPresenter& self) -> Task<> {
            const Engine::DisposableAction lastWord([&] { dynamic_cast<AskView&>(self.View()).Say("LastWord"); });
            co_await TaskSource<>().Wait();
        }(*this));
    }
    Engine::TaskScope helper{Get<Engine::Frame>().Errors()};
};

// Its task still uses the payload when it is cut short.
struct EndlessPresenter : AskPresenter<EndlessPresenter> {
    using AskPresenter::AskPresenter;
    void Initialize() override {
        On(View().ApplyPressed, [this]() -> Task<> {
            const Engine::DisposableAction lastWord([this] { Payload().answer.SetValue(9); });
            co_await TaskSource<>().Wait();
        });
    }
};

struct AskContext : PresenterControllerContext {};
struct AskController : PresenterControllerBase<AskController, AskView, AskContext, int> {
    using PresenterControllerBase::PresenterControllerBase;
    Task<int> ViewAsyncFlow(AskContext, AskView& view, WindowsInstanceToken, Engine::CancellationToken token) override {
        TaskSource<int> choice;
        EventsBinder.Bind(view.ApplyPressed, [&] { choice.SetValue(5); });
        co_return co_await choice.Wait(token);
    }
};

struct WindowsServiceTest : testing::Test {
    static void Install(Engine::Container& container) {
        Register<Calls>(container);
        WindowsBuilder windows(container);
        const std::string question = "Settings/ChangeLocaleConfirm";
        windows.RegisterPresenter<AskPresenter<AskView>, AskView>().As(Ask).WithReference(question);
        struct Second;
        windows.RegisterPresenter<AskPresenter<Second>, AskView>().As(Other).WithReference(question);
        windows.RegisterPresenter<AskPresenter<ScreenView>, ScreenView>().As(Screen).WithReference(question);
        windows.RegisterPresenter<AskPresenter<BrokenView>, BrokenView>().As(Broken).WithReference(question);
        windows.RegisterPresenter<BusyPresenter, AskView>().As(Busy).WithReference(question);
        windows.RegisterPresenter<EndlessPresenter, AskView>().As(Endless).WithReference(question);
        windows.RegisterControllerPresenter<AskController, AskView>().WithReference(question);
    }

    TestPlayer player{Install};
    std::vector<std::string>& calls = player.Get<Calls>().names;

    // A caller that waits for the answer of a window.
    struct Opener {
        TaskSource<int32_t> source;
        Task<int32_t> waiting = [](TaskSource<int32_t> from) -> Task<int32_t> { co_return co_await from.Wait(); }(source);
        std::optional<int32_t> Heard() { return waiting.IsDone() ? std::optional(waiting.Take()) : std::nullopt; }
    };
};

TEST_F(WindowsServiceTest, TheCallbacksOfAWindowRunInOrder) {
    player.Open(Ask);
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre("presenter Initialize", "view Initialize", "view AfterShow"));
    player.Open(Other);
    EXPECT_THAT(std::exchange(calls, {}),
                ElementsAre("presenter Initialize", "view Initialize", "view AfterShow", "presenter Deactivate"));
    player.Press("Close");
    EXPECT_THAT(std::exchange(calls, {}),
                ElementsAre("view Release", "presenter Release", "presenter Activate", "presenter Dispose", "view Dispose"));
    EXPECT_THAT(player.Problems(), IsEmpty());
}

TEST_F(WindowsServiceTest, AfterAnExceptionTheCallerContinuesAndTheWindowCanBeOpenedAgain) {
    for (const char* step : {"presenter Initialize", "Initialize", "AfterShow", "presenter Release", "Release"}) {
        SCOPED_TRACE(step);
        Opener opener;
        player.Open(Ask, AskPayload{opener.source, step});
        if (player.IsOpen(Ask)) player.Press("Close");
        player.Wait(1);
        EXPECT_EQ(opener.Heard(), 0);
        EXPECT_FALSE(player.IsOpen(Ask));
        player.Open(Ask);
        EXPECT_TRUE(player.IsOpen(Ask));
        player.Press("Close");
    }
    EXPECT_EQ(player.Problems().size(), 5);
}

TEST_F(WindowsServiceTest, AnErrorIsReportedEvenIfNobodyWaitsForTheWindow) {
    player.Open(Other);
    player.Get<StateWindows>().ShowInBackground(Ask, AskPayload{.failsIn = "presenter Initialize"});
    EXPECT_THAT(player.Problems(), ElementsAre("it fails"));
}

TEST_F(WindowsServiceTest, AWindowThatFailsToOpenIsDestroyedEvenIfItIsWaitingToClose) {
    Opener opener;
    player.Open(Ask, AskPayload{opener.source, "AfterShow", true});
    player.Wait(1);
    EXPECT_EQ(opener.Heard(), 0);
}

TEST_F(WindowsServiceTest, AViewOutlivesItsPresenter) {
    player.Open(Busy);
    player.Press("Close");
    player.Wait(1);
    EXPECT_EQ(calls.back(), "view LastWord");
}

TEST_F(WindowsServiceTest, WhenTheApplicationEndsATaskEndsBeforeItsPresenter) {
    Opener opener;
    player.Open(Endless, AskPayload{opener.source});
    player.Press("Apply");
    player.stage.reset();
    EXPECT_EQ(opener.Heard(), 9);
}

TEST_F(WindowsServiceTest, MissingControlsAreReported) {
    player.Open(Broken);
    EXPECT_FALSE(player.IsOpen(Broken));
    EXPECT_THAT(player.Problems(), ElementsAre(testing::HasSubstr("lacks: Label 'Price', Slider 'Volume'")));
}

TEST_F(WindowsServiceTest, TheTaskOfAPressContinuesAfterTheWindowHasClosed) {
    Opener opener;
    player.Open(Ask, AskPayload{opener.source});
    player.Press("Apply");
    EXPECT_FALSE(player.IsOpen(Ask));
    EXPECT_EQ(opener.Heard(), std::nullopt);
    // The answer arrives half a second after the window has closed. Meanwhile, the window is opened again.
    player.Open(Ask);
    EXPECT_EQ(opener.Heard(), 7);
    EXPECT_TRUE(player.IsOpen(Ask));
}

TEST_F(WindowsServiceTest, ClosingAClosedWindowEndsAtOnce) {
    auto opening = player.Get<WindowsService>().ShowAsync(Ask, AskPayload(),
                                                          player.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
    player.Wait(0.6);
    auto window = opening.Take();
    player.Press("Close");
    auto closed = window.CloseAsync();
    player.Wait(0.1);
    EXPECT_TRUE(closed.IsDone());
    EXPECT_THAT(player.Problems(), IsEmpty());
}

TEST_F(WindowsServiceTest, ACallerGetsADefaultAnswerIfTheWindowIsRefusedOrDestroyed) {
    Opener first, refused;
    player.Open(Ask, AskPayload{first.source});
    player.Open(Ask, AskPayload{refused.source});
    EXPECT_EQ(refused.Heard(), 0);
    EXPECT_EQ(first.Heard(), std::nullopt);
    EXPECT_THAT(player.Problems(), ElementsAre("[WindowsService] Window with id Ask already opened"));
    player.stage.reset();
    EXPECT_EQ(first.Heard(), 0);
}

TEST_F(WindowsServiceTest, AFullscreenWindowHidesTheWindowsBelowItUntilItCloses) {
    player.Open(Ask);
    auto& covered = player.Find("Panel");
    player.Open(Screen);
    EXPECT_FALSE(covered.IsActive());
    player.Press("Close");
    EXPECT_TRUE(covered.IsActive());
}

TEST_F(WindowsServiceTest, AWindowLeftOpenByAStateIsReportedAndClosed) {
    player.Open(Ask);
    player.Get<StateWindows>().StopActivity();
    player.Wait(1);
    EXPECT_FALSE(player.IsOpen(Ask));
    EXPECT_THAT(player.Problems(), ElementsAre("State Activity was stopped but memory has unresolved windows: Ask"));
}

TEST_F(WindowsServiceTest, AControllerReturnsTheResultOfItsWindow) {
    using namespace Velmora::Controllers;
    const auto id = ControllerWindowId::For<AskController>();
    auto& windows = player.Get<WindowsService>();
    const auto run = [&](Engine::CancellationToken token) {
        auto task =
            player.Get<ControllerRunner>().RunAsync(player.stage->Services(), ControllerBlueprint<AskController>(), token);
        player.Wait(0.5);
        EXPECT_TRUE(player.IsOpen(id));
        return task;
    };

    auto chosen = run({});
    player.Press("Apply");
    player.Wait(1);
    EXPECT_EQ(chosen.Take(), 5);
    EXPECT_FALSE(player.IsOpen(id));

    auto closed = run({});
    auto closing = windows.CloseAsync(id);
    player.Wait(1);
    EXPECT_EQ(closed.Take(), 0);
    Engine::CancellationSource source;
    auto cancelled = run(source.Token());
    source.Cancel();
    player.Wait(1);
    EXPECT_TRUE(cancelled.IsDone());
    EXPECT_FALSE(player.IsOpen(id));
    auto cutOff = run({});
    cutOff.End();
    player.Wait(1);
    EXPECT_FALSE(player.IsOpen(id));
}

}
}
