#include "Game/Gallery/WidgetScenes.h"

#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/NavigationBar/NavigationBarButtons.h"
#include "Game/Services/Widgets/MainWidgetsOrchestrator.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Gallery {

using namespace Services::NavigationBar;
using namespace Services::Widgets;

namespace {

// A feature whose time runs out, and whose button hops when it is tapped.
class Feature : public IFeatureWidgetTapAction, public IFeatureWidgetTimerSource {
public:
    Feature(Engine::Container& services, std::string id, int number)
        : m_services(services), m_id(std::move(id)), m_end(Now() + 40 + number * number * 5000.0) {
        services.Instance(*this).As<IFeatureWidgetTapAction, IFeatureWidgetTimerSource>();
        const bool isReady = number % 4 == 0;
        FeatureWidgetState state{.featureId = m_id, .phase = FeatureWidgetPhase::Active, .isVisible = true};
        state.hasNotification = number % 3 == 0;
        if (!isReady) state.endsAtUtc = std::chrono::system_clock::now();
        if (isReady) state.title = "1/3";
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

private:
    double Now() const { return m_services.Get<Engine::Frame>().Time(); }

    Engine::Container& m_services;
    std::string m_id;
    double m_end;
};

struct Widgets {
    explicit Widgets(Engine::Application& application) : stage(application) {}

    Engine::Task<> ShowTabs(Engine::Application& application, Engine::Object& bar) {
        Engine::Container& services = stage.Services();
        const auto config =
            co_await services.Get<Velmora::Assets::AssetsLoaderService>().LoadAssetAsync<NavigationBarConfig>(
                Velmora::Assets::AddressableAssetReference("NavigationBarConfig"),
                services.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
        const auto made = CreateButtons(*config.asset, bar, {&application.templates, "classic"});
        const auto select = [buttons = made.buttons](const std::string& id) {
            for (auto* button : buttons) button->SetSelected(button->NavigationId() == id);
        };
        for (auto* button : made.buttons) clicks.push_back(button->Clicked.Subscribe(select));
        select(std::string(NavigationBarTabIds::Home));
        made.buttons.front()->SetBadge(true);
    }

    std::vector<Engine::Subscription> clicks;
    std::vector<std::unique_ptr<Feature>> features;
    WindowStage stage;
    Engine::Task<> tabs;
};

}

Scene WidgetsScene() {
    return {"Gallery/Widgets", [](Engine::Application& application) -> std::shared_ptr<void> {
                auto widgets = std::make_shared<Widgets>(application);
                Engine::Container& services = widgets->stage.Services();
                int number = 0;
                for (const auto& entry :
                     services.Get<Services::Configuration::GameplayRemoteConfigs>().mainWidgetsConfig.widgets) {
                    widgets->features.push_back(std::make_unique<Feature>(services, entry.id, number++));
                }
                auto& screen = application.templates.Create("Gallery/Widgets", application.world.Root());
                services.Get<MainWidgetsOrchestrator>().Attach(*screen.Find("Safe/Left"), *screen.Find("Safe/Right"));
                widgets->tabs = widgets->ShowTabs(application, *screen.Find("Safe/Bar/Tabs"));
                return widgets;
            }};
}

}
