#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Session/MainFlow.h"

#include "Engine/Application/Application.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Windows/WindowsInstaller.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Session {
namespace {

using Engine::Task;

struct MainFlowTest : Velmora::FrameworkTest {
    template <int Number>
    struct Popup : IFeatureMainFlowPopup {
        std::string& story;
        std::string id;
        StartupPopupCategory category;
        std::function<Task<bool>()> isDue;
        PopupShowResult result;

        Popup(std::string& all, std::string name, StartupPopupCategory kind, std::function<Task<bool>()> due,
              PopupShowResult shown = PopupShowResult::Shown)
            : story(all), id(std::move(name)), category(kind), isDue(std::move(due)), result(shown) {}
        std::string_view Id() const override { return id; }
        StartupPopupCategory Category() const override { return category; }
        Task<bool> NeedShowAsync() override { return isDue(); }
        Task<PopupShowResult> ShowAsync() override {
            story += id + " ";
            co_return result;
        }
    };

    template <int Number, class... More>
    void Add(std::string id, StartupPopupCategory category, std::function<Task<bool>()> isDue, More... more) {
        container
            .Single<Popup<Number>>([=, this](Engine::Container&) {
                return std::make_unique<Popup<Number>>(story, id, category, isDue, more...);
            })
            .template As<IFeatureMainFlowPopup>();
    }

    MainFlowTest() {
        container.Instance(application.sprites).As<Engine::ISpriteSource>();
        container.Instance(application.types);
        container.Instance(application.templates);
        container.Instance(application.world);
        container.Instance(application.touches);
        Velmora::Windows::InstallWindows(container);
        Engine::Register<Velmora::Input::BlockableInput>(container);
    }

    Engine::Application application{{.window = {.display = Engine::Drawing::Display::None}}, clock, reporter};
    Services::Configuration::GameplayRemoteConfigs configs;
    std::string story;
};

TEST_F(MainFlowTest, DuePopupsOpenInTheirOrderUpToTheLimit) {
    const auto yes = []() -> Task<bool> { co_return true; };
    const auto no = []() -> Task<bool> { co_return false; };
    const auto fails = []() -> Task<bool> {
        throw std::runtime_error("broken");
        co_return true;
    };
    const auto never = [this]() -> Task<bool> {
        co_await frame.Seconds(1e9);
        co_return true;
    };
    configs.liveOpsPopupsConfig = {.popupItems = {{"race", 5}, {"quest", 2}}, .maxPopupsPerSession = 3};
    container.Instance(configs);
    Services::Configuration::RegisterSections(container);
    Add<0>("race", StartupPopupCategory::Feature, yes);
    Add<1>("slow", StartupPopupCategory::Reward, never);
    Add<2>("quest", StartupPopupCategory::Feature, yes);
    Add<3>("broken", StartupPopupCategory::Offer, fails);
    Add<4>("pig", StartupPopupCategory::Offer, yes, PopupShowResult::Skip);
    Add<5>("late", StartupPopupCategory::Feature, no);
    Add<6>("cake", StartupPopupCategory::Offer, yes);

    MainFlowPopupsOrchestrator popups(container);
    popups.Initialize();
    auto run = popups.ShowAsync();
    EXPECT_FALSE(run.IsDone());
    Run(4);
    EXPECT_TRUE(run.IsDone());
    // The popups are sorted by category, then by their configured priority (lowest number first), then by id. "pig"
    // returns Skip, so it does not count towards the limit of three.
    EXPECT_EQ(story, "cake pig quest race ");

    configs.liveOpsPopupsConfig.maxPopupsPerSession = 1;
    story.clear();
    run = popups.ShowAsync();
    Run(4);
    EXPECT_EQ(story, "cake ");
}

TEST_F(MainFlowTest, APopupThatJoinsWhileOthersOpenIsShownNextTime) {
    const auto yes = []() -> Task<bool> { co_return true; };
    configs.liveOpsPopupsConfig.maxPopupsPerSession = 9;
    container.Instance(configs);
    Services::Configuration::RegisterSections(container);
    Popup<0> late(story, "late", StartupPopupCategory::Reward, yes);
    std::optional<MainFlowPopupsOrchestrator> popups;
    bool hasJoined = false;
    Add<1>("cake", StartupPopupCategory::Offer, [&]() -> Task<bool> {
        if (!std::exchange(hasJoined, true)) popups->Enqueue(late);
        co_return true;
    });
    Add<2>("race", StartupPopupCategory::Feature, yes);
    popups.emplace(container);
    popups->Initialize();
    for (const auto* expected : {"cake race ", "late cake race "}) {
        story.clear();
        auto run = popups->ShowAsync();
        Run(8);
        EXPECT_EQ(story, expected);
    }
}

}
}
