#pragma once

#include <optional>
#include <string>

#include "Engine/Frame/Clock.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Configuration {
struct PiggyTypeConfig;
}

namespace Game::Services::Offers {

struct PiggyBankAnalyticsContext {
    std::string type;
    int32_t timerLeftSeconds = 0;
    bool isFull = false;
    bool isRoyal = false;
    bool isBuyable = false;
    std::string contentId;
    int32_t iteration = -1;
};

// Each won level adds coins to the piggy bank. The player can buy them when there are enough.
class IPiggyBankService {
public:
    virtual ~IPiggyBankService() = default;

    // Whether the configuration has switched the piggy bank on, independent of its current state.
    virtual bool IsEnabled() const = 0;
    virtual Engine::Task<bool> EnsureLiveOpsEnabledAsync() = 0;
    // Whether there is a bank that has not been bought yet. IsOfferValidAndActive returns the same.
    virtual bool HasActiveOfferShow() const = 0;
    virtual bool IsOfferValidAndActive() const = 0;
    virtual const Configuration::PiggyTypeConfig* GetCurrentOfferTypeConfig() const = 0;
    virtual bool IsCurrentOfferRoyal() const = 0;
    virtual bool UseAlternativeIcon() const = 0;
    // Template that draws the bank on the win screen.
    virtual std::string WinWidgetIcon() const { return {}; }
    // Sprite shown on the win screen with the number of coins added to the bank.
    virtual std::string WinCurrencyIcon() const { return {}; }
    virtual std::optional<Engine::Ticks> GetCurrentTimer() const = 0;

    // How full the bank is: 1 or more means full.
    virtual float GetCoinsProgress() const = 0;
    // The value of GetCoinsProgress from which the next animation of the bank starts.
    virtual float PreviousCoinsProgress() const = 0;
    virtual void UpdatePreviousCoinsProgress() = 0;
    // Adds coins, up to the maximum.
    virtual void ApplyCoinsProgress(int32_t coins) = 0;
    // Adds coins without an animation on the main screen.
    virtual void ApplyCoinsProgressSilently(int32_t coins) = 0;
    // Whether the bank holds enough coins to be bought.
    virtual bool IsPurchaseAvailable() const = 0;

    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup starts to close.
    virtual Engine::Task<> TryShowPiggyBankPopupAsync(std::string placement) = 0;
    virtual PiggyBankAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
