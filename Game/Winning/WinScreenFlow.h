#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Game/Session/WinCoins.h"
#include "Game/Winning/WinScreenContracts.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Haptics/Haptics.h"

namespace Game::Winning {

using Session::WinCoinsContext;

// Controls the coins on a win screen. For players who continue with the next level, the flow also pays the pending
// rewards. For players who return to the main screen, the main screen pays them.
class IWinScreenFlow {
public:
    virtual ~IWinScreenFlow() = default;
    virtual void Setup() = 0;
    // Ends when the player can continue.
    virtual Task<> PlayAsync() = 0;
    virtual Task<> OnNextPressedAsync() = 0;
    virtual void Dispose() = 0;
};

class WinScreenFlowBase : protected Engine::ServiceUser {
protected:
    using ServiceUser::ServiceUser;

    // Adds the coins for the streak of good moves to the number on the screen.
    Task<> AnimateCoinsCountingAsync(IShopWinScreen& view, WinCoinsContext coins);

    // Pays all pending rewards, and ends when they have been saved. Coins are saved too, but only FlyCoinsAsync adds
    // them to the balance.
    Task<> AwardWin();
    // The coins are added to the balance even if the animation fails.
    Task<> FlyCoinsAsync(IShopWinScreen& view);
    Task<> FillPiggyBankAsync(IShopWinScreen& view, WinCoinsContext coins);

    void SetCoinsButtonState(bool isEnabled);
    void SendShopPlacement(std::string placement);
    void Vibrate(Platform::VibrationType type);

    Engine::Frame& m_frame = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();

private:
    Task<> CountAsync(IShopWinScreen& view, int32_t from, int32_t to);
};

}
