#include "Game/Gallery/Workbench/WidgetScenes.h"

#include "Game/Gallery/WindowStage.h"
#include "Game/OldTown/MetaGates.h"
#include "Game/OldTown/Scenes/MetaSceneService.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/Ui/SmallViews.h"
#include "Game/Services/Interface/Ui/Themes.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Interface/Widgets/WidgetResolveAnimations.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Economy/CurrencyService.h"
#include "Game/TopBar/HoodCoinsCounter.h"
#include "Game/TopBar/HoodLivesCounter.h"
#include "Game/TopBar/HoodStarsCounter.h"

namespace Game::Gallery::inline Workbench {

using namespace Services::RewardsBuffer;
using namespace Services::Widgets;

namespace {

// A sample feature with a countdown.
class Feature : public IFeatureWidgetTapAction,
                public IFeatureWidgetTimerSource,
                public IFeatureWidgetMainFlowHandler,
                public IMainWidgetRefreshable {
public:
    Feature(Engine::Container& services, std::string id, int number)
        : m_services(services), m_id(std::move(id)), m_end(Now() + 40 + number * number * 5000.0) {
        services.Instance(*this)
            .As<IFeatureWidgetTapAction, IFeatureWidgetTimerSource, IFeatureWidgetMainFlowHandler, IMainWidgetRefreshable>();
        FeatureWidgetState& state = m_state;
        state = {.featureId = m_id, .phase = FeatureWidgetPhase::Active, .isVisible = true};
        state.hasNotification = number % 3 == 0;
        const bool hasBar = m_id == "win_streak" || m_id == "piggy_bank" || m_id == "treasure_event";
        if (hasBar) state.progress01 = 0.6f;
        if (m_id == "weekend_race") state.subtitle = "2.";
        if (m_id == "bd_offer") state.subtitle = "-50%";
        if (number % 4 == 0) {
            state.title = "3/5";
        } else {
            state.endsAtUtc = std::chrono::system_clock::now();
        }
        RefreshWidget();
    }

    void RefreshWidget() override { m_services.Get<WidgetStateWatcher>().Publish(m_state); }

    std::string_view FeatureId() const override { return m_id; }
    Engine::Task<> HandleTapAsync() override {
        for (auto* view : m_services.Get<MainWidgetsOrchestrator>().GetRewardReceiversInScreenOrder()) {
            if (view->featureId == m_id) view->PlayBounceAnimation();
        }
        co_return;
    }
    Engine::Subscription Subscribe(std::function<void(TimeLeft)> onTick, bool) override {
        onTick(TimeLeft(m_end - Now()));
        return m_services.Get<Engine::Frame>().OnPhase(Engine::FramePhase::Update,
                                                       [this, onTick] { onTick(TimeLeft(m_end - Now())); });
    }
    std::any TryBuild(const FeatureWidgetState&, std::span<const RewardEntry> rewards) override {
        if (m_id == "piggy_bank" && !GetRewardsWithOrigin(rewards, RewardOrigin::PiggyBank).empty()) {
            return PiggyBankCoinsPayload{.coinsCount = 20, .toProgress = 0.8f, .fromProgress = 0.6f};
        }
        if (m_id == "win_streak" && !GetRewardsWithOrigin(rewards, RewardOrigin::WinStreak).empty()) {
            return WinStreakKeysPayload{.keysCount = 4, .toProgress = 0.9f, .fromProgress = 0.6f};
        }
        if (m_id == "digging_event" && !GetRewardsWithOrigin(rewards, RewardOrigin::Digging).empty()) {
            return WinStreakKeysPayload{.keysCount = 3};
        }
        return {};
    }

private:
    double Now() const { return m_services.Get<Engine::Frame>().Time(); }

    Engine::Container& m_services;
    std::string m_id;
    double m_end;
    FeatureWidgetState m_state;
    // The real feature with the same id is off in the gallery and hides the widget. This shows the widget again.
    Engine::Subscription m_hidden = m_services.Get<Engine::Frame>().OnPhase(Engine::FramePhase::Update, [this] {
        if (!m_services.Get<WidgetStateWatcher>().TryGet(m_id)->isVisible) RefreshWidget();
    });
};

struct Menu {
    explicit Menu(Engine::Application& application) : stage(application) {
        Engine::Container& services = stage.Services();
        int number = 0;
        for (const auto& entry : services.Get<Services::Configuration::MainWidgetsConfig>().widgets) {
            features.push_back(std::make_unique<Feature>(services, entry.id, number++));
        }
        // Lets the real features hide their widgets now, and not later, while tokens are flying to the widgets.
        // `Feature` shows the widgets again in the next frame.
        services.Get<MainWidgetsOrchestrator>().RefreshAll();
    }

    std::vector<std::unique_ptr<Feature>> features;
    WindowStage stage;
    Engine::Task<> loading;
    Engine::Task<> building;
};

std::shared_ptr<void> ShowWidgets(Engine::Application& application) {
    auto menu = std::make_shared<Menu>(application);
    auto& screen = application.templates.Create("Gallery/Widgets", application.world.Root());
    menu->stage.Services().Get<MainWidgetsOrchestrator>().Attach(*screen.Find("Safe/Left"), *screen.Find("Safe/Right"));
    return menu;
}

struct Parts {
    explicit Parts(Engine::Application& to, const std::string& lookName) : application(to), look(lookName), stage(to) {}

    Engine::Object& Create(const std::string& address, Engine::Object& place) {
        return application.templates.Create(address, place, {{"look", look}});
    }
    template <class TView>
    TView& Counter(const std::string& address, Engine::Object& place) {
        auto& view = Create(address, place).Add<TView>();
        view.FindControls({&application.templates, look});
        view.Initialize();
        view.ShowImmediate();
        return view;
    }
    void Coins(Engine::Object& place, int32_t count, bool hasShop) {
        auto& view = Counter<TopBar::HoodCoinsCounterView>("TopBar/Coins", place);
        view.SetValue(count, false);
        view.UpdateButtonState(hasShop);
        view.SetAddCoinsActive(count > 0);
    }
    // Without a `count` the lives are infinite. `seconds` is the time until the next life or until the infinite lives
    // end. It is 0 if all lives are full.
    void Lives(Engine::Object& place, std::optional<int32_t> count, float seconds) {
        auto& view = Counter<TopBar::HoodLivesCounterView>("TopBar/Lives", place);
        view.Setup(stage.Services().Get<Services::Localization::ITimerFormatter>());
        view.SetLivesCount(count.value_or(0));
        count ? view.ShowCurrentLivesAmountText() : view.HideCurrentLivesAmountText();
        view.SetInfinityObjectActiveState(!count);
        view.SetPlusObjectActiveState(count && seconds > 0);
        view.SetTimerObjectActiveState(seconds > 0);
        view.SetFullTextObjectActiveState(seconds <= 0);
        view.SetTimerValue(seconds);
    }
    void Widget(Engine::Object& place, const std::string& address, const FeatureWidgetState& state, double secondsLeft = 0) {
        auto& view = Create(address, place).Add<FeatureWidgetView>();
        view.FindControls({&application.templates, look});
        view.Render(state);
        if (state.endsAtUtc) view.RenderTimer(TimeLeft(secondsLeft));
    }
    void Play(Engine::Object& place, const char* key, const char* number, Core::Levels::LevelDifficulty difficulty,
              float multiplier) {
        auto& button = Create("MainScreen/PlayButton", place);
        button.Find("Level")->Get<Engine::Label>()->SetTextByKey(key, {number});
        button.Get<Services::Ui::ThemeDifficultyComponentsOrchestrator>()->ApplyTheme(difficulty);
        auto& badge = *button.Find("Multiplier")->Get<Services::Ui::RewardCoinsMultiplierComponent>();
        badge.Initialize(multiplier > 1);
        badge.SetMultiplier(multiplier);
    }

    Engine::Application& application;
    std::string look;
    WindowStage stage;
};

std::shared_ptr<void> ShowParts(Engine::Application& application, const std::string& look) {
    using enum FeatureWidgetPhase;
    auto parts = std::make_shared<Parts>(application, look);
    auto& safe = *parts->Create("Gallery/MenuParts", application.world.Root()).Find("Safe");

    auto& coins = *safe.Find("Counters/Coins");
    auto& lives = *safe.Find("Counters/Lives");
    auto& stars = *safe.Find("Counters/Stars");
    parts->Coins(coins, 0, false);
    parts->Coins(coins, 2450, true);
    parts->Coins(coins, 99'999'999, true);
    parts->Lives(lives, 5, 0);
    parts->Lives(lives, 0, 1781);
    parts->Lives(lives, {}, 359'999);
    parts->Counter<TopBar::HoodStarsCounterView>("TopBar/Stars", stars).SetValue(0);
    parts->Counter<TopBar::HoodStarsCounterView>("TopBar/Stars", stars).SetValue(12'345);

    auto& widgets = *safe.Find("Widgets");
    const auto now = std::chrono::system_clock::now();
    FeatureWidgetState state{.phase = Active, .isVisible = true};
    parts->Widget(widgets, "Widgets/DailyRewards", state);
    state.endsAtUtc = now;
    parts->Widget(widgets, "Widgets/LavaQuest", state, 99 * 86400 + 23 * 3600);
    parts->Widget(widgets, "Widgets/PuzzleEvent", state, 0);
    state.subtitle = "-100%";
    parts->Widget(widgets, "Widgets/StarterOffer", state, 85'000);
    state.subtitle = "100/100";
    parts->Widget(widgets, "Widgets/WeekendRace", state, 59);
    state.subtitle.clear();
    for (const float progress : {0.01f, 0.5f, 1.0f}) {
        state.progress01 = progress;
        state.hasNotification = progress == 1;
        parts->Widget(widgets, "Widgets/PiggyBank", state, 200'000);
    }
    state.progress01 = 0;
    parts->Widget(widgets, "Widgets/Digging", state, 0);
    state.endsAtUtc.reset();
    state.title = "999/999";
    parts->Widget(widgets, "Widgets/WinStreak", state);

    auto& buttons = *safe.Find("Buttons");
    parts->Play(buttons, "MainScreen/PlayLevel", "1", Core::Levels::LevelDifficulty::Standard, 1);
    parts->Play(buttons, "MainScreen/ContinueLevel", "12345", Core::Levels::LevelDifficulty::Hard1, 1.5f);
    parts->Play(buttons, "MainScreen/PlayLevel", "99999", Core::Levels::LevelDifficulty::SuperHard, 2.5f);

    for (const char* tabState : {"closed", "open", "closed"}) {
        auto& tab = application.templates.Create("Common/NavigationTab", *safe.Find("Tabs"),
                                                 {{"state", tabState}, {"icon", "home"}, {"text", "Navigation/Home"}});
        tab.Find("Dot")->SetActive(tabState[0] == 'o');
    }
    return parts;
}

Engine::Task<> BuildOldTownAsync(Engine::Container& services) {
    for (auto& flag : services.Get<Services::Configuration::FeatureFlagsConfig>().definitions) {
        flag.enabled |= flag.key == Services::Configuration::FeatureFlags::MetaOld.value;
    }
    auto& town = services.Get<Services::Configuration::Switched<OldTown::IMetaService>>();
    co_await town->TryShowMetaAsync();
    for (const char* building : {"house", "garden", "bakery"}) {
        co_await town->PurchaseObjectAsync({"old_town", building, 1});
    }
    services.Get<OldTown::MetaSceneService>().SyncSceneImmediately();
}

std::shared_ptr<void> ComeHome(Engine::Application& application, const std::string& look, bool hasOldTown = false) {
    auto menu = std::make_shared<Menu>(application);
    menu->stage.Services().Get<Services::Configuration::ApplicationConfig>().useNewUI = !look.empty();
    if (hasOldTown) menu->building = BuildOldTownAsync(menu->stage.Services());
    auto& rewards = menu->stage.Services().Get<RewardsBufferService>();
    menu->loading = rewards.InitializeAsync();
    rewards.Add(RewardType::Coins, 60, RewardOrigin::Common);
    rewards.Add(RewardType::Keys, 4, RewardOrigin::WinStreak);
    rewards.Add(RewardType::PiggyBankCoins, 20, RewardOrigin::PiggyBank);
    rewards.Add(RewardType::DiggingTokens, 3, RewardOrigin::Digging);
    for (const auto& window :
         {Services::Windows::GameWindowsNames::Hood, Services::Windows::GameWindowsNames::NavigationBar}) {
        menu->stage.Open(Velmora::Windows::WindowRegistrationId(window.ToString() + look));
    }
    return menu;
}

}

std::vector<Scene> MenuScenes() {
    return {{"Gallery/Widgets", ShowWidgets},
            {"Gallery/MenuParts", [](Engine::Application& application) { return ShowParts(application, "classic"); }},
            {"Gallery/Home", [](Engine::Application& application) { return ComeHome(application, ""); },
             "The main screen after a level, with rewards that fly to their places"},
            {"Gallery/Home_NewUi", [](Engine::Application& application) { return ComeHome(application, "_NewUi"); },
             "The main screen after a level, in the new look"},
            {"Gallery/OldTown", [](Engine::Application& application) { return ComeHome(application, "", true); },
             "The main screen with the old town, which is switched off by default"},
            {"Gallery/OldTown_NewUi", [](Engine::Application& application) { return ComeHome(application, "_NewUi", true); },
             "The main screen with the old town, in the new look"}};
}

}
