#include "Game/Winning/CoinsRewardFlow.h"

#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Content/Levels/Progress/LevelRestoreService.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/LiveOps/LiveOpsService.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"
#include "Modules/Windows/WindowsRegistration.h"

namespace Game::Winning {

using namespace Services;
using namespace Services::Windows;
using Engine::Task;
using Inventory::InventoryElements::Coins;
using Velmora::Windows::WindowId;

static constexpr const char* Tag = "CoinsRewardFlow";

void CoinsRewardFlow::Collect() {
    InitializeCoins();
    const auto* level =
        Get<Levels::Progress::LevelRestoreService>().TryGetSaveForLevel(Get<Levels::ILevelProvider>().LevelID());
    const int32_t coins = level ? CoinsFor(level->currentSteps) : 0;
    if (coins < 1) return;
    Get<Economy::CoinAwardService>().Schedule({.amount = coins, .source = "extra_moves", .placement = "in_game"});
}

Task<> CoinsRewardFlow::ShowWinOrShopWinScreen(IGameWindowView& view, int32_t movesLeft, Engine::CancellationToken token) {
    WindowId screen = WindowsNames::WinWindow;
    // Keeps the coins counter visible from the first flying coin until the win screen shows it too.
    Services::TopBar::HoodAccess counters;
    if (HasShopWinScreen()) {
        screen = co_await ChooseShopWinScreen();
        try {
            if (CoinsFor(movesLeft) > 0) {
                counters =
                    Get<Services::TopBar::HoodAccessService>().AccessFrom(Services::TopBar::HoodAccessId{"CoinsForMoves"});
                co_await TurnMovesIntoCoins(view, movesLeft, std::move(token));
            }
        } catch (const std::exception& error) {
            m_logger.Error(error, "{0} could not turn the remaining moves into coins", Tag);
        }
    }
    co_await Get<Velmora::Windows::StateWindows>().ShowAsync(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(screen));
}

void CoinsRewardFlow::InitializeCoins() {
    auto& progress = m_userData.Data<Services::Saves::UserProgressData>();
    if (progress.coinsStartAmountReceived) return;
    progress.coinsStartAmountReceived = true;
    // Players who already have coins from an older version of the game get no start balance. New players get it after
    // the first level, even if this level has already brought them other coins.
    if (progress.coinsCount < 1 || progress.currentLevel == 1) {
        Get<Economy::CurrencyService>().Add(Coins,
                                            {.amount = m_softCurrencyConfig.startBalance, .source = "starter_balance"});
    }
    m_userData.SavePlayerData();
}

bool CoinsRewardFlow::HasShopWinScreen() const {
    const int32_t wonLevel = m_userData.Data<Services::Saves::UserProgressData>().currentLevel;
    return wonLevel != 1 && m_softCurrencyConfig.enable && wonLevel >= m_shopConfig.minLevel;
}

int32_t CoinsRewardFlow::CoinsFor(int32_t movesLeft) const {
    return HasShopWinScreen() ? std::max(0, movesLeft) * m_softCurrencyConfig.extraMoveCost : 0;
}

Task<WindowId> CoinsRewardFlow::ChooseShopWinScreen() {
    const auto* events = Services().Try<LiveOps::LiveOpsService>();
    const bool hasStreakPopup =
        Get<Velmora::Windows::WindowsRegistrationStorage>().TryGet(GameWindowsNames::WinStreakWinPopup) != nullptr;
    if (hasStreakPopup && events && events->IsEnabled("win_streak")) co_return GameWindowsNames::WinStreakWinPopup;
    co_return co_await HasOtherRewards() ? GameWindowsNames::RewardedWinScreen : GameWindowsNames::ShopWinScreen;
}

Task<bool> CoinsRewardFlow::HasOtherRewards() {
    auto* piggyBank = Services().Try<Offers::IPiggyBankService>();
    if (!piggyBank) co_return false;
    try {
        co_return (piggyBank->IsEnabled() || co_await piggyBank->EnsureLiveOpsEnabledAsync()) &&
            piggyBank->HasActiveOfferShow();
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} could not check whether the piggy bank is available", Tag);
        co_return false;
    }
}

Task<> CoinsRewardFlow::TurnMovesIntoCoins(IGameWindowView& view, int32_t movesLeft, Engine::CancellationToken token) {
    auto& awards = Get<Economy::CoinAwardService>();
    // `startCoins` is the balance without the coins for the remaining moves. Usually they are added to the balance when
    // they have landed. But if the app was paused since the win, the balance already contains them.
    const auto& save = m_userData.Data();
    const bool isCredited = save.pendingCoinAwards.awards.empty();
    const int32_t startCoins = save.userProgress.coinsCount - (isCredited ? CoinsFor(movesLeft) : 0);
    Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(false);
    view.HideUI();
    auto flight = view.StartCoinsForMovesAnimation(
        {.coinsCounter = Get<Services::TopBar::HoodService>().GetCounterView(Services::TopBar::HoodCounterId::Coins),
         .startCoins = startCoins,
         .moves = movesLeft,
         .coinsPerMove = m_softCurrencyConfig.extraMoveCost,
         .vibrate =
             [this] {
                 Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::MediumImpact);
                 Get<Audio::AudioSourceManager>().PlayClip(Audio::AudioClipType::CoinClip);
             }},
        std::move(token));
    co_await flight.Settled();
    // If the window has been destroyed, the game is being closed. The coins are already in the save.
    if (static_cast<Engine::Lifetime&>(view.GameWindowTransform()).HasEnded()) throw Engine::Cancelled{};
    awards.FlushPending();
    if (const auto error = flight.Error()) {
        m_logger.Error("{0} could not show the flying coins: {1}", Tag, Engine::MessageOf(error));
    }
    view.StopAnimation();
}

}
