#include "Game/Gallery/Scenes/LavaQuestScenes.h"

#include "Engine/Application/Application.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/LiveOps/LavaQuest/LavaQuestLauncher.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

namespace {

using LiveOps::LavaQuest::LavaQuestService;
using namespace Services::Windows;

// The lava quest after `steps` won levels.
struct QuestScene {
    using Happening = void (*)(QuestScene&);

    QuestScene(Engine::Application& to, int32_t steps, Happening happen) : stage(to), playing(to.frame.Errors()) {
        playing.Run([this, steps, happen]() -> Engine::Task<> {
            auto& services = stage.Services();
            auto& configs = services.Get<Services::Configuration::GameplayRemoteConfigs>();
            auto& save = services.Get<Services::Saves::UserDataService>().Data();
            save.userProgress.currentLevel = 30;
            save.lavaQuestsProfile.isTutorialPassed = true;
            configs.lavaQuestsConfig.events = {configs.lavaQuestsConfig.events[0]};
            auto& schedule = configs.lavaQuestsConfig.events[0].schedule;
            const auto yesterday = std::chrono::floor<std::chrono::days>(*quest.Now()) - std::chrono::days(1);
            constexpr const char* Days[] = {"SUN", "MON", "TUE", "WED", "THU", "FRI", "SAT"};
            schedule = {"weekly", {Days[std::chrono::weekday(yesterday).c_encoding()], "00:00"}, 3 * 86400};
            co_await services.Get<Services::LiveOps::LiveOpsService>().BootAsync(configs.liveOpsConfig, {&quest});
            quest.OnMainScreenEntered();
            co_await services.Get<Engine::Frame>().Frames(3);
            quest.PrepareRun(12345);
            quest.JoinRun();
            for (int32_t step = 0; step < steps; ++step) {
                quest.TakeAnimationData();  // only the last step is still to be shown
                quest.Collect();
            }
            happen(*this);
        });
    }
    void Visit() {
        playing.Run([this]() -> Engine::Task<> {
            context.activeMiniGameId = "lava_quest";
            context.container = &stage.Services().Get<Engine::World>().Root().AddChild("MiniGame");
            game = stage.Services().Get<LiveOps::LavaQuest::LavaQuestLauncher>().CreateLogicController();
            co_await game->Initialize(context);
            game->OnReadyToShow();
        });
    }
    void Open(const Velmora::Windows::WindowId& window, Velmora::Windows::AnyPayload payload = {}) {
        auto& world = stage.Services().Get<Engine::World>();
        stage.Services().Get<Engine::Templates>().Create("Gallery/Stage", world.Root(), {{"look", "classic"}});
        stage.Open(window, std::move(payload));
    }
    Services::Saves::LavaQuestsProfile& Save() {
        return stage.Services().Get<Services::Saves::UserDataService>().Data<Services::Saves::LavaQuestsProfile>();
    }

    WindowStage stage;
    LavaQuestService& quest = stage.Services().Get<LavaQuestService>();
    Session::MiniGameContext context;
    std::unique_ptr<Session::IMiniGameLogicController> game;
    Engine::TaskScope playing;
};

Scene Moment(const char* name, const char* about, int32_t steps, QuestScene::Happening happen) {
    return {std::string("Events/Lava quest, ") + name,
            [=](Engine::Application& to) { return std::make_shared<QuestScene>(to, steps, happen); }, about};
}

}

std::vector<Scene> LavaQuestScenes() {
    const auto look = [](QuestScene& scene) {
        scene.quest.TakeAnimationData();
        scene.Visit();
    };
    return {
        Moment("beginning", "A hundred players before the first step", 0, look),
        Moment("board", "The lake after two steps", 2, look),
        Moment("step", "Players who won leap to the next rock, the others fall", 3,
               [](QuestScene& scene) { scene.Visit(); }),
        Moment("lost", "The player falls after a lost level", 2,
               [](QuestScene& scene) {
                   scene.quest.TakeAnimationData();
                   scene.quest.GenerateFailAnimationData();
                   scene.Visit();
               }),
        Moment("time is up", "The time of the run is up", 2,
               [](QuestScene& scene) {
                   scene.quest.TakeAnimationData();
                   scene.quest.GenerateTimeExpiredAnimationData();
                   scene.Visit();
               }),
        Moment("across", "The last leap, and the prize", 5, [](QuestScene& scene) { scene.Visit(); }),
        Moment("tutorial", "The tutorial for new players", 0,
               [](QuestScene& scene) {
                   scene.Save().isTutorialPassed = false;
                   scene.Visit();
               }),
        Moment("invitation", "The invitation to join a run", 0,
               [](QuestScene& scene) {
                   scene.Open(GameWindowsNames::LavaQuestStartPopup,
                              LavaQuestStartPopupPayload{.placement = "main", .maxSteps = 5, .eventEndSecondsLeft = 118800});
               }),
        Moment("waiting", "The wait between two runs", 0,
               [](QuestScene& scene) {
                   scene.Save().profile.isRunActive = false;
                   scene.quest.AddCooldown(760);
                   scene.Open(GameWindowsNames::LavaQuestCooldownPopup);
               }),
        Moment("rules", "The rules, as the button in the corner shows them", 0,
               [](QuestScene& scene) { scene.Open(GameWindowsNames::LavaQuestTutorialPopup); }),
        Moment(
            "prize", "The chest, and the players who share it", 5,
            [](QuestScene& scene) { scene.Open(GameWindowsNames::LavaQuestRewardScreen, LavaQuestRewardScreenPayload{}); }),
    };
}

}
