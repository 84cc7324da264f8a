#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Game/Session/WinCoins.h"
#include "Game/Winning/WinScreenContracts.h"
#include "Platform/Haptics/Haptics.h"

namespace Game::Winning {

using Session::WinCoinsContext;

// What happens to the coins on a win screen, from its opening to its end. The rewards of a win lie with the pending ones
// until they are paid: here, or on the main screen.
class IWinScreenFlow {
public:
    virtual ~IWinScreenFlow() = default;
    virtual void Setup() = 0;
    // Ends when the player may go on.
    virtual Task<> PlayAsync() = 0;
    virtual Task<> OnNextPressedAsync() = 0;
    virtual void Dispose() = 0;
};

// What all of them do.
class WinScreenFlowBase : protected Engine::ServiceUser {
protected:
    using ServiceUser::ServiceUser;

    // The coins of good moves in a row are added to those that stand there.
    Task<> AnimateCoinsCountingAsync(IShopWinScreen& view, WinCoinsContext coins);

    // Everything that the win has brought is the player's when this returns, and saved when the task ends. Coins are on their
    // way from then on.
    Task<> AwardWin();
    // They fly to their counter, and are on the balance whatever becomes of their flight.
    Task<> FlyCoinsAsync(IShopWinScreen& view);
    Task<> FillPiggyBankAsync(IShopWinScreen& view, WinCoinsContext coins);

    void SetCoinsButtonState(bool isEnabled);
    void SendShopPlacement(std::string placement);
    void Vibrate(Platform::VibrationType type);
    void Log(const std::exception_ptr& error, const char* what);

    Engine::Frame& m_frame = Get();

private:
    Task<> CountAsync(IShopWinScreen& view, int32_t from, int32_t to);
};

}
