#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Interface/Widgets/WidgetResolveAnimations.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Services::Widgets {
namespace {

using RewardsBuffer::RewardEntry;
using testing::ElementsAre;
using testing::IsEmpty;

struct Feature : IFeatureWidgetTapAction,
                 IFeatureWidgetTimerSource,
                 IFeatureWidgetMainFlowHandler,
                 IFeatureWidgetAnimationCallbackProcess {
    Feature(std::string featureId, std::vector<std::string>& notes) : id(std::move(featureId)), calls(notes) {}
    std::string_view FeatureId() const override { return id; }
    Engine::Task<> HandleTapAsync() override {
        calls.push_back("tap " + id);
        co_await opened.Wait();
    }
    Engine::Subscription Subscribe(std::function<void(TimeLeft)> onTick, bool) override {
        onTick(TimeLeft(90000));
        return ticks.Subscribe(onTick);
    }
    std::any TryBuild(const FeatureWidgetState&, std::span<const RewardEntry> rewards) override {
        const int32_t amount =
            RewardsBuffer::Amount(rewards, RewardsBuffer::RewardType::Keys, RewardsBuffer::RewardOrigin::WinStreak);
        return amount > 0 ? std::any(amount) : std::any();
    }
    void ProcessStart(FeatureWidgetViewBase&, const std::any& payload) override {
        calls.push_back(id + " gets " + std::to_string(std::any_cast<int32_t>(payload)));
    }
    void ProcessFinish(FeatureWidgetViewBase&, const std::any&) override { calls.push_back(id + " done"); }

    std::string id;
    std::vector<std::string>& calls;
    Engine::TaskSource<> opened;
    Engine::Signal<TimeLeft> ticks;
};

struct WidgetsTest : testing::Test {
    WidgetsTest() {
        auto& config = player.Get<Configuration::MainWidgetsConfig>();
        config = {.maxEventSlots = 2, .maxOfferSlots = 5};
        config.widgets = {{"race", "event", 1},  {"dig", "Event", 3},    {"streak", "EVENT", 2}, {"puzzle", "event", 2},
                          {"piggy", "offer", 1}, {"gift", "present", 9}, {"", "offer", 9}};
        for (const char* id : {"race", "dig", "streak", "puzzle", "piggy"}) {
            auto& feature = features[id] = std::make_unique<Feature>(id, calls);
            player.stage->Services()
                .Instance(*feature)
                .As<IFeatureWidgetTapAction, IFeatureWidgetTimerSource, IFeatureWidgetMainFlowHandler,
                    IFeatureWidgetAnimationCallbackProcess>();
        }
        auto& screen = player.application.templates.Create("Gallery/Widgets", player.application.world.Root());
        left = screen.Find("Safe/Left");
        right = screen.Find("Safe/Right");
    }
    ~WidgetsTest() override { EXPECT_THAT(player.Problems(), IsEmpty()); }

    void Publish(const std::string& id, FeatureWidgetPhase phase = FeatureWidgetPhase::Active, bool hasOtherIcon = false) {
        FeatureWidgetState state{.featureId = id, .phase = phase, .title = id, .isVisible = true};
        state.useAlternativeIcon = hasOtherIcon;
        states.Publish(std::move(state));
    }
    std::vector<std::string> Events() const {
        std::vector<std::string> ids;
        for (auto* view : widgets.Column(WidgetKind::Event)->Views()) ids.push_back(view->featureId);
        return ids;
    }

    std::vector<std::string> calls;
    std::map<std::string, std::unique_ptr<Feature>> features;
    TestPlayer player;
    Engine::Object* left;
    Engine::Object* right;
    WidgetStateWatcher& states = player.Get<WidgetStateWatcher>();
    MainWidgetsOrchestrator& widgets = player.Get<MainWidgetsOrchestrator>();
};

TEST_F(WidgetsTest, SlotsGoToTheHighestPriorityAndAmongEqualsToTheFirstPublished) {
    Publish("race");
    widgets.Attach(*left, *right);
    Publish("puzzle");
    Publish("streak");
    EXPECT_THAT(Events(), ElementsAre("puzzle", "streak"));
    EXPECT_EQ(widgets.Column(WidgetKind::Event)->TotalActive(), 3);
    Publish("dig", FeatureWidgetPhase::Preloading);
    EXPECT_THAT(Events(), ElementsAre("dig", "puzzle"));
    states.Publish(FeatureWidgetState::Hidden("puzzle"));
    EXPECT_THAT(Events(), ElementsAre("dig", "streak"));
    Publish("puzzle");
    EXPECT_THAT(Events(), ElementsAre("dig", "puzzle")) << "hiding puzzle for a while does not put it behind streak";
    player.Wait(0.1);
    EXPECT_EQ(right->Children().size(), 2u);

    widgets.Detach();
    player.Wait(0.1);
    EXPECT_THAT(right->Children(), IsEmpty());
    Publish("piggy");
    widgets.Attach(*left, *right);
    std::vector<std::string> receivers;
    for (auto* view : widgets.GetRewardReceiversInScreenOrder()) receivers.push_back(view->featureId);
    EXPECT_THAT(receivers, ElementsAre("piggy", "dig", "puzzle"));
}

TEST_F(WidgetsTest, AButtonIsReplacedOnlyIfItsIconChanges) {
    widgets.Attach(*left, *right);
    Publish("dig");
    auto* button = widgets.Column(WidgetKind::Event)->Views().at(0);
    Publish("dig");
    Publish("race");
    EXPECT_EQ(widgets.Column(WidgetKind::Event)->Views().at(0), button);
    Publish("dig", FeatureWidgetPhase::Active, true);
    EXPECT_NE(widgets.Column(WidgetKind::Event)->Views().at(0), button);
}

TEST_F(WidgetsTest, AButtonShowsItsCountdownAndHandlesOneTapAtATime) {
    widgets.Attach(*left, *right);
    FeatureWidgetState state{.featureId = "dig", .phase = FeatureWidgetPhase::Active, .title = "New", .isVisible = true};
    state.endsAtUtc = std::chrono::system_clock::time_point();
    states.Publish(state);
    player.Wait(0.6);
    auto& button = widgets.Column(WidgetKind::Event)->Views().at(0)->Owner();
    const auto& text = *button.Find("Text")->Get<Engine::Label>();
    EXPECT_EQ(text.Key(), "timeFormat/Timer1") << "days and hours";
    features["dig"]->ticks.Fire(TimeLeft(0.4));
    EXPECT_EQ(text.Key(), "timeFormat/Timer3") << "minutes and seconds";
    features["dig"]->ticks.Fire(TimeLeft(-1));
    EXPECT_EQ(text.Key(), "Widget/Timer/Finished");
    state.phase = FeatureWidgetPhase::Preloading;
    states.Publish(state);
    features["dig"]->ticks.Fire(TimeLeft(100));
    EXPECT_EQ(text.text, "New");

    player.Tap(button);
    player.Tap(button);
    EXPECT_THAT(calls, ElementsAre("tap dig"));
    features["dig"]->opened.SetValue();
    player.Tap(button);
    EXPECT_THAT(calls, ElementsAre("tap dig", "tap dig"));
}

TEST_F(WidgetsTest, ButtonsReceiveTheirRewardsOneAfterAnother) {
    Publish("dig");
    Publish("piggy");
    widgets.Attach(*left, *right);
    const std::vector<RewardEntry> keys{{RewardsBuffer::RewardType::Keys, RewardsBuffer::RewardOrigin::WinStreak, 4}};
    auto playing = widgets.PlayAsync(keys, *left);
    EXPECT_THAT(calls, ElementsAre("piggy gets 4", "piggy done"));
    player.Wait(1);
    EXPECT_THAT(calls, ElementsAre("piggy gets 4", "piggy done", "dig gets 4", "dig done"));
    EXPECT_TRUE(playing.IsDone());

    calls.clear();
    EXPECT_TRUE(widgets.PlayAsync({}, *left).IsDone());
    EXPECT_THAT(calls, IsEmpty());
}

TEST_F(WidgetsTest, ArrowsShowThatTheColumnCanBeScrolled) {
    auto& place = player.application.templates.Create("MainScreen/WidgetColumn", *left);
    const auto arrows = [&] {
        player.Wait(0.1);
        return std::pair(place.Find("Window/ArrowBottom")->IsActive(), place.Find("Window/ArrowTop")->IsActive());
    };
    auto& config = player.Get<Configuration::MainWidgetsConfig>();
    config.rightOverflow = Configuration::OverflowMode::Scroll;
    for (const char* id : {"race", "dig", "streak"}) Publish(id);
    widgets.Initialize();
    widgets.Attach(*left, place);
    EXPECT_EQ(arrows(), std::pair(true, false));
    auto& scroll = *place.Find("Window/View")->Get<Engine::ScrollView>();
    scroll.SetPosition(scroll.End());
    EXPECT_EQ(arrows(), std::pair(false, true));
    states.Publish(FeatureWidgetState::Hidden("race"));
    EXPECT_EQ(arrows(), std::pair(false, false));
    for (const char* id : {"dig", "streak"}) states.Publish(FeatureWidgetState::Hidden(id));
    player.Wait(0.1);
    EXPECT_FALSE(place.Find("Window")->IsActive());
}

TEST_F(WidgetsTest, KeysFlyIntoTheirButtonAndFillItsBar) {
    auto& button = player.application.templates.Create("Widgets/WinStreak", *left);
    auto& view = button.Add<FeatureWidgetView>();
    view.FindControls({&player.application.templates, "classic"});
    auto& tokens = player.application.templates.Create("MainScreen/Rewards/coin", *right);
    std::vector<float> reported;
    int landed = 0;
    const FeatureWidgetResolveContext context{
        .tokensRoot = &tokens,
        .onTokenFinished = [&](auto&) { ++landed; },
        .onResolveProgress01 = [&](auto&, float progress) { reported.push_back(progress); },
    };
    auto flight = view.ResolveMainFlowAsync(WinStreakKeysPayload{12, 0.75f, 0.25f}, context);
    player.Wait(0.2);
    EXPECT_EQ(tokens.Children().size(), 5u) << "at most five tokens fly";
    player.Wait(0.45);
    EXPECT_EQ(landed, 1);
    EXPECT_TRUE(tokens.Children().empty());
    player.Wait(0.4);
    EXPECT_TRUE(flight.IsDone());
    EXPECT_TRUE(std::ranges::is_sorted(reported));
    EXPECT_EQ(reported.back(), 1);
    EXPECT_FLOAT_EQ(button.Find("Progress/Fill")->Get<Engine::Area>()->anchor.max.x, 0.75f);

    flight = view.ResolveMainFlowAsync(WinStreakKeysPayload{1}, context);
    player.Wait(0.1);
    EXPECT_EQ(tokens.Children().size(), 1u);
    flight.End();
    player.Wait(0.1);
    EXPECT_TRUE(tokens.Children().empty()) << "a cancelled flight removes its tokens";
}

TEST_F(WidgetsTest, AFullPiggyBankShowsABubbleForAMoment) {
    auto& button = player.application.templates.Create("Widgets/PiggyBank", *left);
    auto& view = button.Add<FeatureWidgetView>();
    view.FindControls({&player.application.templates, "classic"});
    const auto& bubble = *button.Find("Bubble");
    for (const bool isFull : {false, true}) {
        auto flight = view.ResolveMainFlowAsync(
            PiggyBankCoinsPayload{.coinsCount = 20, .toProgress = 1, .fromProgress = 0.9f, .isFull = isFull},
            {.tokensRoot = right});
        player.Wait(0.8);
        EXPECT_EQ(bubble.IsActive(), isFull);
        player.Wait(1.2);
        EXPECT_TRUE(flight.IsDone());
        EXPECT_FALSE(bubble.IsActive());
    }
}

}
}
