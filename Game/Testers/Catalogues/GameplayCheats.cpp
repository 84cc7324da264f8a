#include "Engine/Objects/World.h"
#include "Game/Board/Cards/Card.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/StarterBoosters.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Interface/Windows/WindowsVariantResolver.h"
#include "Game/Services/Player/Lives/LivesService.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Game/Testers/Catalogues/LevelCheatService.h"
#include "Game/Testers/ConsoleVariables.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Testers {

using namespace Services::LayerCommunication;
using namespace Services::Saves;
using namespace Services::Windows;
using Services::Rewards::RewardType;
using Velmora::Layers::LayerCommunicatorService;
using Velmora::Windows::StateWindows;

namespace {

// Leaves the current level and makes `level` the next one.
void GoToLevel(Tester& t, int32_t level) {
    auto& save = t.Get<UserDataService>();
    auto& progress = save.Data<UserProgressData>();
    progress.currentLevel = progress.totalLevelCompleted = std::max(1, level) - 1;
    auto& layers = t.Get<LayerCommunicatorService>();
    layers.Send(Services::Levels::GameplayUIStateEvent{Services::Levels::GameplayState::Home,
                                                       Services::Levels::TriggerSource::Cheats});
    progress.paywallAttempts = 0;
    t.Get<Services::Lives::LivesService>().OnLevelValueChanged();
    save.SavePlayerData();
    layers.Send(UpdatePlayButtonStateEvent{});
}

void WinLevel(Tester& t) {
    constexpr double Pause = 2;  // so that a double tap does not count the level twice
    const double now = t.Get<Engine::Frame>().Time(Engine::TimeKind::Unscaled);
    if (now < t.winLevelCooldownUntil) return;
    t.winLevelCooldownUntil = now + Pause;
    LevelCheatService(t.Services()).Win();
}

template <Core::LoseReason Reason>
void Lose(Tester& t) {
    t.Get<LayerCommunicatorService>().Send(GameplayControllerLoseEvent{.reason = Reason, .cardsLeftAmount = -1});
}

template <const Velmora::Windows::WindowId& Id>
void ShowRateUs(Tester& t) {
    const auto window = t.Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Id);
    t.Start(t.Get<StateWindows>().ShowAsync(window, RateUsPayload{}));
}

// Shows rewards without giving them.
void ShowRewardsScreen(Tester& t, std::vector<GameRewardEntry> rewards) {
    t.Start(t.Get<StateWindows>().ShowAsync(
        GameWindowsNames::RewardsScreen,
        PurchaseSuccessRewardsPayload{.rewards = std::move(rewards), .appearStaggerSec = 0.06f, .flyStaggerSec = 0.1f}));
}

template <bool StarterBoosterData::* IsShown>
void ResetTutorial(Tester& t) {
    t.Get<UserDataService>().Data<StarterBoosterData>().*IsShown = false;
}

constexpr Cheat Gameplay[] = {
    {"Win Level", WinLevel},
    {"RateUs Stars", ShowRateUs<GameWindowsNames::RateUsStars>},
    {"RateUs Old", ShowRateUs<WindowsNames::RateUs>},
    {"Out Of Moves", Lose<Core::LoseReason::StepsOver>},
    {"Show rewards screen - with no ads", [](Tester& t) { ShowRewardsScreen(t, {{RewardType::NoAds, 1}}); }},
    {"Show rewards screen - with boosters",
     [](Tester& t) { ShowRewardsScreen(t, {{RewardType::Hint, 1}, {RewardType::Undo, 22}, {RewardType::Joker, 3}}); }},
    {"Show rewards screen - with all rewards",
     [](Tester& t) {
         ShowRewardsScreen(t, {{RewardType::Hint, 1},
                               {RewardType::Undo, 22},
                               {RewardType::Coins, 200},
                               {RewardType::NoAds, 1},
                               {RewardType::Joker, 3}});
     }},
    {"No Moves", Lose<Core::LoseReason::MovesBlocked>},
    {"Reset magnet tutorial", ResetTutorial<&StarterBoosterData::isMagnetCardTutorialShown>},
    {"Reset hammer tutorial", ResetTutorial<&StarterBoosterData::isHammerCardTutorialShown>},
};

// Turns face-down golden cards over on the screen. For the rules of the game, they stay face-down.
void ShowGoldenCards(Tester& t) {
    using Core::CardState;
    t.Get<Engine::World>().Root().ForEach<Board::Card>([](Board::Card& card) {
        if (!card.IsActive() || !card.HasFacade(Board::CardFacade::Golden)) return;
        if (!Core::HasFlag(card.State(), CardState::Hidden)) return;
        card.ChangeState((card.State() & ~CardState::Hidden) | CardState::PlayStack | CardState::Under);
    });
}

constexpr Cheat GoldenCard[] = {{"Show golden cards", ShowGoldenCards}};

}

CheatCatalog GameplayCheats() {
    return {CheatGroup::Gameplay, Gameplay, [](Tester& t) {
                t.events.Bind(t.Get<Varialbles>().Level.changed, [&t](int32_t level) { GoToLevel(t, level); });
            }};
}
CheatCatalog GoldenCardCheats() { return {CheatGroup::GoldenCard, GoldenCard}; }

}
