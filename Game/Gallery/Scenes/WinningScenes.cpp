#include "Game/Gallery/Scenes/WinningScenes.h"

#include "Engine/Application/Application.h"
#include "Engine/Interface/Button.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::Gallery::inline Scenes {

namespace {

struct MovesToCoins {
    explicit MovesToCoins(Engine::Application& to) : stage(to), telling(to.frame.Errors()) {
        stage.Open(Services::Windows::GameWindowsNames::Hood);
        auto& view = *to.world.Root().Find("Stage")->GetInChildren<Services::Windows::IMovesToCoinsAnimationView>();
        telling.Run([this, &to, &view]() -> Engine::Task<> {
            while (true) {
                auto* counter = stage.Services().Get<Services::TopBar::HoodService>().GetCounterView(
                    Services::TopBar::HoodCounterId::Coins);
                if (counter) counter->SetValue(2450);
                co_await to.frame.Seconds(0.5);
                co_await view.StartCoinsForMovesAnimation(
                    {.coinsCounter = counter, .startCoins = 2450, .moves = 34, .coinsPerMove = 2}, {});
                co_await to.frame.Seconds(0.6);
                view.StopAnimation();
            }
        });
    }

    WindowStage stage;
    Engine::TaskScope telling;
};

// Skips the main screen after the level, so that the coins fly on the win screen.
struct CoinsFly {
    explicit CoinsFly(Engine::Application& to) : stage(to), telling(to.frame.Errors()) {
        stage.Services().Get<Services::Configuration::ApplicationConfig>().mainScreenFlowEnable = false;
        stage.Services().Get<Services::Configuration::StarterBoosterConfig>().enable = false;
        stage.Open(Services::Windows::GameWindowsNames::Hood);
        telling.Run([this, &to]() -> Engine::Task<> {
            auto& rewards = stage.Services().Get<Services::RewardsBuffer::RewardsBufferService>();
            co_await rewards.InitializeAsync();
            while (true) {
                rewards.Add(Services::Rewards::RewardType::Coins, 100, Services::RewardsBuffer::RewardOrigin::Common);
                stage.Open(Services::Windows::GameWindowsNames::ShopWinScreen);
                co_await to.frame.Seconds(2.2);
                to.world.Root().Find("Layers/**/Next")->Get<Engine::Button>()->clicked.Fire();
                co_await to.frame.Seconds(3);
            }
        });
    }

    WindowStage stage;
    Engine::TaskScope telling;
};

}

Scene CoinsFlyScene() {
    return {"Winning/Coins fly", [](Engine::Application& to) { return std::make_shared<CoinsFly>(to); },
            "The coins of a won level fly to their counter"};
}

Scene GoodMovesScene() {
    return {"Winning/Good moves",
            [](Engine::Application& to) -> std::shared_ptr<void> {
                auto stage = std::make_shared<WindowStage>(to);
                stage->Services().Get<Services::Levels::Progress::LevelSaveProgressService>().Count(
                    &Services::Levels::Progress::LevelProgressData::streakStageCompleted, 2);
                stage->Open(Services::Windows::GameWindowsNames::ShopWinScreen);
                return stage;
            },
            "The win screen shows how many of the coins are for good moves"};
}

Scene MovesToCoinsScene() {
    return {"Winning/Moves to coins",
            [](Engine::Application& to) -> std::shared_ptr<void> {
                auto& ground = to.templates.Create("Gallery/Stage", to.world.Root(), {{"look", "classic"}});
                ground.SetName("Stage");
                to.templates.Create("Winning/MovesToCoins", ground);
                return std::make_shared<MovesToCoins>(to);
            },
            "The moves that are left turn into coins and fly to their counter"};
}

}
