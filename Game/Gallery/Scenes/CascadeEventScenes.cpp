#include "Game/Gallery/Scenes/CascadeEventScenes.h"

#include "Engine/Application/Application.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventPopup.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventsService.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/LiveOps/ICascadeEventsProgressBar.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Gallery::inline Scenes {

using LiveOps::CascadeEvents::CascadeEventsService;

namespace {

struct CrownsMoment {
    const char* name;
    size_t event;
    int32_t stage;
    int32_t crowns;
};
constexpr CrownsMoment CrownsMoments[] = {
    {"first crowns", 0, 0, 4}, {"on the way", 0, 4, 18}, {"last stage", 0, 10, 31}, {"gold rush", 1, 7, 24}};

// Runs the cascade event with the index `moment.event`, on every day of the week.
struct Crowns {
    Crowns(Engine::Application& to, const CrownsMoment& moment, const std::string& look)
        : stage(to), telling(to.frame.Errors()) {
        auto& configuration = Get<Services::Configuration::GameplayRemoteConfigs>();
        Get<Services::Configuration::ApplicationConfig>().useNewUI = look == "new";
        auto& config = configuration.cascadeEventsConfig;
        config.events = {config.events.at(moment.event)};
        config.events[0].schedule.start.time = "00:00";
        config.events[0].schedule.durationSeconds = 7 * 24 * 3600;
        Save().userProgress.currentLevel = 30;
        Save().cascadeEventsData.persistentData = {.hasShownBarFirstTime = true, .hasShownBarUnlock = true};
        Get<Services::LiveOps::LiveOpsService>().BootAsync(configuration.liveOpsConfig, {&events}).Take();
        events.OnMainScreenEntered();
        Save().cascadeEventsData.progressData.currentStageIndex = moment.stage;
        Save().cascadeEventsData.progressData.totalTokens = moment.crowns;
    }
    template <class T>
    T& Get() {
        return stage.Services().Get<T>();
    }
    Services::Saves::UserData& Save() { return Get<Services::Saves::UserDataService>().Data(); }
    void Win(int32_t crowns) {
        events.OnLevelStarted();
        for (int32_t i = 0; i < crowns; ++i) events.OnEventTokenEarned(false);
        events.OnLevelCompleted(false);
    }

    WindowStage stage;
    CascadeEventsService& events = Get<CascadeEventsService>();
    Engine::TaskScope telling;
};

std::shared_ptr<void> ShowPopup(Engine::Application& to, const CrownsMoment& moment, const std::string& look) {
    to.templates.Create("Gallery/Stage", to.world.Root(), {{"look", look}});
    auto crowns = std::make_shared<Crowns>(to, moment, look);
    auto& windows = crowns->Get<Velmora::Windows::StateWindows>();
    windows.StartActivity(crowns->Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
    crowns->telling.Run([crowns = crowns.get()]() -> Engine::Task<> { co_await crowns->events.ShowCurrentEventPopup({}); });
    return crowns;
}

std::shared_ptr<void> ShowBar(Engine::Application& to) {
    auto& screen = to.templates.Create("Gallery/Stage", to.world.Root(), {{"look", "classic"}});
    auto& place = to.templates.Create("Gallery/CascadeBar", *screen.Find("Content"));
    auto crowns = std::make_shared<Crowns>(to, CrownsMoments[1], "classic");
    auto& bar = crowns->Get<Services::LiveOps::ICascadeEventsProgressBar>();
    bar.Initialize(place);
    crowns->telling.Run([crowns = crowns.get(), &bar, &to]() -> Engine::Task<> {
        while (true) {
            co_await to.frame.Seconds(1);
            crowns->Win(23);
            co_await bar.TriggerBarAnimationsIfNeeded();
        }
    });
    return crowns;
}

}

Velmora::Windows::AnyPayload SampleCrownsPayload() {
    LiveOps::CascadeEvents::CascadeEventStairsPayload crowns{{.timerInitValue = 187'260,
                                                              .stageCurrentProgress = 18,
                                                              .stageNeededProgress = 30,
                                                              .tokenPerMoveValue = 1,
                                                              .tokenMultiplierValue = 2}};
    crowns.currentStage = 4;
    using enum Services::Rewards::RewardType;
    const struct {
        Services::Rewards::RewardType type;
        const char* sprite;
        int32_t amount;
    } prizes[] = {{Coins, "coin", 50},  {Stars, "star", 2}, {Undo, "undo", 2},  {Stars, "star", 3},
                  {Coins, "coin", 150}, {Hint, "hint", 1},  {Stars, "star", 5}, {Coins, "coin", 600}};
    for (const auto& [type, sprite, amount] : prizes) crowns.stagePrizes.push_back({type, sprite, sprite, amount});
    crowns.stagePrizeData = crowns.stagePrizes[4];
    crowns.mainPrizeData = crowns.stagePrizes.back();
    return crowns;
}

std::vector<Scene> CascadeEventScenes() {
    std::vector<Scene> scenes{
        {"Events/Crowns, bar", ShowBar, "Crowns of won levels fly into the bar, and prizes out of it"}};
    for (const std::string look : {"classic", "new"}) {
        for (const CrownsMoment& moment : CrownsMoments) {
            scenes.push_back({"Events/Crowns, " + std::string(moment.name) + " " + look,
                              [&moment, look](Engine::Application& to) { return ShowPopup(to, moment, look); },
                              "The stairs with a prize for each stage of crowns"});
        }
    }
    return scenes;
}

}
