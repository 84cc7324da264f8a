#include "Game/Gallery/WidgetScenes.h"

#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Economy/CurrencyService.h"
#include "Game/Services/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Widgets/WidgetResolveAnimations.h"
#include "Game/Services/Windows/WindowsNames.h"

namespace Game::Gallery {

using namespace Services::RewardsBuffer;
using namespace Services::Widgets;

namespace {

// A feature whose time runs out, and whose button hops when it is tapped.
class Feature : public IFeatureWidgetTapAction, public IFeatureWidgetTimerSource, public IFeatureWidgetMainFlowHandler {
public:
    Feature(Engine::Container& services, std::string id, int number)
        : m_services(services), m_id(std::move(id)), m_end(Now() + 40 + number * number * 5000.0) {
        services.Instance(*this).As<IFeatureWidgetTapAction, IFeatureWidgetTimerSource, IFeatureWidgetMainFlowHandler>();
        FeatureWidgetState state{.featureId = m_id, .phase = FeatureWidgetPhase::Active, .isVisible = true};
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
        services.Get<WidgetStateWatcher>().Publish(std::move(state));
    }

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
};

struct Menu {
    explicit Menu(Engine::Application& application) : stage(application) {
        Engine::Container& services = stage.Services();
        int number = 0;
        for (const auto& entry : services.Get<Services::Configuration::GameplayRemoteConfigs>().mainWidgetsConfig.widgets) {
            features.push_back(std::make_unique<Feature>(services, entry.id, number++));
        }
    }

    std::vector<std::unique_ptr<Feature>> features;
    WindowStage stage;
    Engine::Task<> loading;
};

std::shared_ptr<void> ShowWidgets(Engine::Application& application) {
    auto menu = std::make_shared<Menu>(application);
    auto& screen = application.templates.Create("Gallery/Widgets", application.world.Root());
    menu->stage.Services().Get<MainWidgetsOrchestrator>().Attach(*screen.Find("Safe/Left"), *screen.Find("Safe/Right"));
    return menu;
}

// Somebody comes home with coins, keys and shovels.
std::shared_ptr<void> ComeHome(Engine::Application& application, const std::string& look) {
    auto menu = std::make_shared<Menu>(application);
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
            {"Gallery/Home", [](Engine::Application& application) { return ComeHome(application, ""); },
             "Somebody comes home from a level, and what was won arrives"},
            {"Gallery/Home_NewUi", [](Engine::Application& application) { return ComeHome(application, "_NewUi"); },
             "The same in the evening"}};
}

}
