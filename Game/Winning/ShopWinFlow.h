#pragma once

#include "Game/Winning/WinScreenFlow.h"

namespace Game::Winning {

// Controls the coins on the screens "ShopWinScreen" and "RewardedWinScreen". It serves one screen at a time, from
// Initialize to Dispose.
class IShopWinFlow : public IWinScreenFlow {
public:
    struct Screen {
        std::function<bool()> canPlayWithoutInternet;
        std::function<void()> showNoInternetPopup;
        std::function<void()> continueFromWinScreen;
    };
    virtual void Initialize(IShopWinScreen& view, const WinCoinsContext& coins, Screen screen) = 0;
};

class ShopWinFlowBase : public IShopWinFlow, protected WinScreenFlowBase {
public:
    using WinScreenFlowBase::WinScreenFlowBase;
    void Initialize(IShopWinScreen& view, const WinCoinsContext& coins, Screen screen) override;
    void Setup() override { View().SetCoinsText(Args().coinsForLevelToDisplay); }
    Task<> PlayAsync() override;
    void Dispose() override { m_view = nullptr; }

protected:
    IShopWinScreen& View() const { return *m_view; }
    const WinCoinsContext& Args() const { return m_coins; }
    const Screen& Actions() const { return m_screen; }

private:
    IShopWinScreen* m_view = nullptr;
    WinCoinsContext m_coins;
    Screen m_screen;
};

// For players who continue with the next level: the coins fly when the player presses "Next".
class LegacyShopWinFlow : public ShopWinFlowBase {
public:
    using ShopWinFlowBase::ShopWinFlowBase;
    Task<> OnNextPressedAsync() override;
};

// For players who return to the main screen after each level: the coins fly on the main screen, not on the win screen.
class MainFlowShopWinFlow : public ShopWinFlowBase {
public:
    using ShopWinFlowBase::ShopWinFlowBase;
    void Setup() override;
    Task<> PlayAsync() override;
    Task<> OnNextPressedAsync() override;
};

}
