#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"

// Parts of the win screens that exist in two variants: for players who continue with the next level, and for players
// who return to the main screen after each level. `Session::MainFlowVariantProvider` selects the variant.
namespace Game::Winning {

using Services::Levels::TriggerSource;

// Takes the player from the win screen to the next level or to the main screen.
class IWinScreenContinuePolicy {
public:
    virtual ~IWinScreenContinuePolicy() = default;
    virtual bool ShouldOpenStarterBoosterSelectionPopup() const = 0;
    virtual void Execute(TriggerSource source) = 0;
};

class LegacyWinScreenContinuePolicy : public IWinScreenContinuePolicy, Engine::ServiceUser {
public:
    explicit LegacyWinScreenContinuePolicy(Engine::Container& services);
    bool ShouldOpenStarterBoosterSelectionPopup() const override { return true; }
    void Execute(TriggerSource source) override;

private:
    Engine::TaskScope m_saving;
};

class MainFlowWinScreenContinuePolicy : public IWinScreenContinuePolicy, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    bool ShouldOpenStarterBoosterSelectionPopup() const override { return false; }
    void Execute(TriggerSource source) override;
};

// Handles a press on "Next" on the simple win screen (WinScreenPresenter).
class IWinScreenNextPressedHandler {
public:
    virtual ~IWinScreenNextPressedHandler() = default;
    virtual void Handle(const std::function<void()>& proceed) = 0;
};

// Without a connection, the player can win only a limited number of levels. After that, "Next" opens a popup instead.
class LegacyWinScreenNextPressedHandler : public IWinScreenNextPressedHandler, Engine::ServiceUser {
public:
    explicit LegacyWinScreenNextPressedHandler(Engine::Container& services);
    void Handle(const std::function<void()>& proceed) override;
    void ShowNoInternet();

private:
    Engine::TaskScope m_showing;
};

class NoOpWinScreenNextPressedHandler : public IWinScreenNextPressedHandler {
public:
    void Handle(const std::function<void()>& proceed) override { proceed(); }
};

class IWinScreenOfferPolicy {
public:
    virtual ~IWinScreenOfferPolicy() = default;
    virtual Engine::Task<> ExecuteAsync(std::string analyticsScreenKey) = 0;
};
class IWinScreenStarterOfferPolicy : public IWinScreenOfferPolicy {};
class IWinScreenPiggyBankPolicy : public IWinScreenOfferPolicy {};

class LegacyWinScreenStarterOfferPolicy : public IWinScreenStarterOfferPolicy, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<> ExecuteAsync(std::string analyticsScreenKey) override;
};
class LegacyWinScreenPiggyBankPolicy : public IWinScreenPiggyBankPolicy, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<> ExecuteAsync(std::string analyticsScreenKey) override;
};

// For players who return to the main screen, which shows the offers instead.
class NoOpWinScreenStarterOfferPolicy : public IWinScreenStarterOfferPolicy {
public:
    Engine::Task<> ExecuteAsync(std::string) override { co_return; }
};
class NoOpWinScreenPiggyBankPolicy : public IWinScreenPiggyBankPolicy {
public:
    Engine::Task<> ExecuteAsync(std::string) override { co_return; }
};

void InstallWinScreenPolicies(Engine::Container& container);

}
