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

// A bank into which every won level puts coins. The player can buy them when there are enough.
class IPiggyBankService {
public:
    virtual ~IPiggyBankService() = default;

    // As the configuration says, whether it runs or not.
    virtual bool IsEnabled() const = 0;
    // Starts it if it may run.
    virtual Engine::Task<bool> EnsureLiveOpsEnabledAsync() = 0;
    // A bank stands there now and was not bought.
    virtual bool HasActiveOfferShow() const = 0;
    virtual bool IsOfferValidAndActive() const = 0;
    virtual const Configuration::PiggyTypeConfig* GetCurrentOfferTypeConfig() const = 0;
    virtual bool IsCurrentOfferRoyal() const = 0;
    virtual bool UseAlternativeIcon() const = 0;
    // How it looks on the screen that follows a win: a template, and the picture of its coins.
    virtual std::string WinWidgetIcon() const { return {}; }
    virtual std::string WinCurrencyIcon() const { return {}; }
    virtual std::optional<Engine::Ticks> GetCurrentTimer() const = 0;

    // How full it is, from 0 to 1: now, and when the player was last shown.
    virtual float GetCoinsProgress() const = 0;
    virtual float PreviousCoinsProgress() const = 0;
    virtual void UpdatePreviousCoinsProgress() = 0;
    // Puts coins in, as many as fit.
    virtual void ApplyCoinsProgress(int32_t coins) = 0;
    // The same without the button on the main screen showing it.
    virtual void ApplyCoinsProgressSilently(int32_t coins) = 0;
    // There are enough coins.
    virtual bool IsPurchaseAvailable() const = 0;

    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup has gone.
    virtual Engine::Task<> TryShowPiggyBankPopupAsync(std::string placement) = 0;
    virtual PiggyBankAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
