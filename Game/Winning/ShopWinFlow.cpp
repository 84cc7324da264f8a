#include "Game/Winning/ShopWinFlow.h"

#include "Engine/Tasks/Together.h"

namespace Game::Winning {

static constexpr double DelayBeforeNextLevelSeconds = 0.1;

void ShopWinFlowBase::Initialize(IShopWinScreen& view, const WinCoinsContext& coins, Screen screen) {
    m_view = &view;
    m_coins = coins;
    m_screen = std::move(screen);
}

Task<> ShopWinFlowBase::PlayAsync() {
    View().SetNextButtonActivityState(false);
    if (Args().isInGameStreakAvailable) {
        auto counting = AnimateCoinsCountingAsync(View(), Args());
        co_await counting.Settled();
        if (const auto error = counting.Error()) m_logger.Error(error, "{0} PlayAsync failed", "ShopWinFlowBase");
    }
    View().SetNextButtonActivityState(true);
}

Task<> LegacyShopWinFlow::OnNextPressedAsync() {
    if (!Actions().canPlayWithoutInternet()) {
        Actions().showNoInternetPopup();
        co_return;
    }
    // Copied, because this flow may be initialized again before all coins have landed.
    const auto goOn = Actions().continueFromWinScreen;
    View().NextLevelPressed.Block();
    SetCoinsButtonState(false);
    auto saving = AwardWin();
    co_await Engine::AllOf(FlyCoinsAsync(View()), FillPiggyBankAsync(View(), Args()));
    co_await saving.Settled();
    SetCoinsButtonState(true);
    co_await m_frame.Seconds(DelayBeforeNextLevelSeconds);
    goOn();
}

void MainFlowShopWinFlow::Setup() {
    ShopWinFlowBase::Setup();
    SetCoinsButtonState(false);
}

Task<> MainFlowShopWinFlow::PlayAsync() {
    co_await ShopWinFlowBase::PlayAsync();
    SetCoinsButtonState(true);
}

Task<> MainFlowShopWinFlow::OnNextPressedAsync() {
    View().NextLevelPressed.Block();
    Actions().continueFromWinScreen();
    co_return;
}

}
