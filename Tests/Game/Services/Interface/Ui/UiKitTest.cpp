#include <gtest/gtest.h>

#include "Engine/Application/Application.h"
#include "Engine/Interface/Button.h"
#include "Engine/Objects/WorldService.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Interface/Ui/Flights/ScatterFly.h"
#include "Game/Services/Interface/Ui/Layouts/HorizontalLayoutConfig.h"
#include "Game/Services/Interface/Ui/LockSet.h"
#include "Game/Services/Interface/Ui/Paginator/PaginatorView.h"
#include "Game/Services/Interface/Ui/ProgressBarComponent.h"
#include "Game/Services/Interface/Ui/Sorting.h"
#include "Modules/Input/Buttons.h"
#include "Platform/Device/UrlOpener.h"

namespace Game::Services::Ui {
namespace {

struct UiKitTest : testing::Test {
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Engine::Application application{{.window = {.display = Engine::Drawing::Display::None}}, clock, errors};

    Engine::Object& Add(const char* name) {
        auto& object = application.world.Root().AddChild(name);
        object.Add<Engine::Area>(application.interface);
        return object;
    }
    void Run(double seconds) {
        for (double time = 0; time < seconds; time += 1.0 / 64) application.RunWithoutDrawing(1.0 / 64);
    }
};

TEST_F(UiKitTest, ALockReportsWhenItIsLockedAndUnlocked) {
    std::string told;
    LockSet locks([&](LockState state) { told += state == LockState::Locked ? "L" : "U"; });
    locks.Lock("a");
    locks.Lock("b");
    locks.Lock("a");
    locks.Unlock("c");
    locks.Unlock("a");
    EXPECT_EQ(told, "L");
    locks.Unlock("b");
    locks.UnlockAll();
    EXPECT_EQ(told, "LU");
}

TEST_F(UiKitTest, AConfigurationSetsTheLayoutOfARow) {
    auto& row = Add("Row").Add<Engine::RowLayout>();
    row.spacing = {5, 7};
    row.setsHeight = true;
    HorizontalLayoutConfig config;
    ASSERT_FALSE(Engine::OverwriteFromJson(config, R"({"padding":"1 2 3 4","spacing":20,"childControlHeight":false})"));
    ApplyConfig(row, config);
    EXPECT_EQ(row.padding, (Engine::Insets{1, 2, 3, 4}));
    EXPECT_EQ(row.spacing, (Engine::Vector2{20, 7}));
    EXPECT_FALSE(row.setsHeight);
    EXPECT_EQ(row.align, Engine::RowLayout().align);

    auto& other = Add("Other").Add<Engine::RowLayout>();
    config.ReadFrom(row);
    ApplyConfig(other, config);
    EXPECT_EQ(other.padding, row.padding);
    EXPECT_EQ(other.spacing.x, 20);
}

TEST_F(UiKitTest, ButtonsCanVibrateAndOpenAWebPage) {
    Platform::HapticsStandIn motor;
    Velmora::Input::VibrationAdapter vibration(motor);
    Platform::UrlOpenerStandIn browser;
    Engine::Object& object = Add("Button");
    auto& button = object.Add<Engine::Button>(application.tweens);
    auto& felt = object.Add<Velmora::Input::ButtonWithVibration>();
    auto& leads = object.Add<Velmora::Input::WebRedirectionButton>();
    Run(0.1);
    button.clicked.Fire();  // without the services, nothing happens

    const Engine::WorldService<Velmora::Input::IVibrationService> feels(application.world, vibration);
    const Engine::WorldService<Platform::UrlOpener> opens(application.world, browser);
    button.clicked.Fire();
    leads.defaultUrl = "https://example.org";
    felt.enabledVibration = false;
    button.clicked.Fire();
    leads.SetUrl("https://example.org/new");
    button.clicked.Fire();
    EXPECT_EQ(motor.played[static_cast<size_t>(felt.vibrationType)], 1);
    EXPECT_EQ(browser.opened, (std::vector<std::string>{"https://example.org", "https://example.org/new"}));
}

TEST_F(UiKitTest, ASwipeTurnsThePageOnlyIfItIsLongEnough) {
    PaginatorController pages;
    pages.Initialize(3);
    EXPECT_EQ(pages.ResolveTargetPage(0.3f, 0, 0.2f), 1);
    EXPECT_EQ(pages.ResolveTargetPage(0.1f, 0, 0.2f), 0);
    pages.TrySelectPage(2);
    EXPECT_EQ(pages.ResolveTargetPage(1.3f, 1, 0.2f), 2);
    EXPECT_FALSE(pages.TryMoveNext());
    pages.Initialize(-1);
    EXPECT_EQ(pages.PageCount(), 0);
}

TEST_F(UiKitTest, InALoopTheFirstPageFollowsTheLast) {
    Engine::Object& screen = Add("Screen");
    screen.Add<Engine::Canvas>();
    auto& scroll = application.templates.Create("Common/ScrollView", screen, {{"direction", "Horizontal"}});
    auto& content = *scroll.Find("Content")->Get<Engine::Area>();
    content.anchor = {{0, 0}, {0, 1}};
    content.pivot = {0, 0.5f};
    content.Owner().Add<Engine::RowLayout>();
    content.Owner().Add<Engine::FitContent>().height = false;
    auto& pages =
        scroll.Add<PaginatorView>(application.frame, application.templates, application.interface, application.tweens);
    pages.dotsContainer = &Add("Dots");
    pages.dotPrefab = "Common/Dot";
    pages.loop = true;
    std::string made;
    pages.Initialize(3, [&](Engine::Object& parent, int32_t page) -> Engine::Object& {
        made += std::to_string(page);
        Engine::Object& object = parent.AddChild("Page");
        object.Add<Engine::Area>(application.interface).size = {800, 800};
        return object;
    });
    pages.SetEnabled(true);
    EXPECT_EQ(made, "1201201");
    const auto position = [&] { return std::lround(scroll.Get<Engine::ScrollView>()->Position() / 800); };
    EXPECT_EQ(position(), 2);

    pages.PreviousPage();
    EXPECT_EQ(pages.CurrentPage(), 2);
    Run(2);
    // The view has scrolled to a copy of the last page at position 1, and then jumped to the last page itself.
    EXPECT_EQ(position(), 4);
    pages.NextPage();
    Run(2);
    EXPECT_EQ(pages.CurrentPage(), 0);
    EXPECT_EQ(position(), 2);
}

TEST_F(UiKitTest, ABaseSortingSetDuringAnOverrideIsUsedAfterIt) {
    auto& object = Add("Counter");
    auto& canvas = object.Add<Engine::Canvas>();
    auto& sorting = object.Add<CanvasSortingOrderComponent>();
    int changes = 0;
    const auto subscription = sorting.SortingChanged.Subscribe([&](SortingLayerAndOrder) { ++changes; });
    sorting.SetBaseSorting(GlobalSorting::MainMenuBase);
    sorting.OverrideSorting(GlobalSorting::FlyingItem);
    sorting.SetBaseSorting({SortingLayer::Default, 12});
    EXPECT_EQ(GetSorting(canvas), GlobalSorting::FlyingItem);
    sorting.DisableOverride();
    sorting.DisableOverride();
    EXPECT_EQ(canvas.order, 12);
    EXPECT_EQ(changes, 3);
}

TEST_F(UiKitTest, TokensAreReleasedWhenTheyArriveOrTheirFlightIsCancelled) {
    ScatterFlyBatch batch(application.tweens, application.frame);
    std::string arrived;
    int lent = 0;
    const auto fly = [&] {
        return batch.RunAsync({.count = 3,
                               .startWorldPosition = {100, 100},
                               .targetWorldPosition = {500, 900},
                               .scatterRadius = 50,
                               .motion = {.timing = {0.1f, 0.1f, 0.3f}, .scaleDownDuration = 5},
                               .spawnDelay = 0.05f,
                               .acquire =
                                   [&](int32_t) {
                                       ++lent;
                                       return ScatterFlyToTargetInstanceDto{Add("Token"), [&] { --lent; }};
                                   },
                               .onArrived = [&](int32_t index) { arrived += std::to_string(index); }});
    };
    auto flight = fly();
    Run(0.3);
    EXPECT_EQ(lent, 3);
    Run(0.6);
    EXPECT_TRUE(flight.IsDone());
    EXPECT_EQ(arrived, "012");
    EXPECT_EQ(lent, 0);

    auto cutOff = fly();
    Run(0.3);
    cutOff.End();
    EXPECT_EQ(lent, 0);
    EXPECT_EQ(application.tweens.Count(), 0);
}

TEST_F(UiKitTest, AProgressBarCountsUpDuringItsAnimation) {
    auto& object = Add("Bar");
    auto& text = object.Add<Engine::Label>(application.interface, application.textStyles, application.texts);
    auto& bar = object.Add<ProgressBarComponent>(application.tweens);
    bar.text = &text;
    bar.Setup(2, 10);
    auto change = bar.ChangeProgressAsync(3);
    Run(0.1);
    EXPECT_EQ(text.text, "2/10");
    Run(1);
    EXPECT_EQ(text.text, "3/10");
    EXPECT_TRUE(change.IsDone());
}

}
}
