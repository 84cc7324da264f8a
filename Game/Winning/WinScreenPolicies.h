#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"

// What a win screen does at certain points, in two forms: for players who go on to the next level, and for those who come home
// after each one. `Session::MainFlowVariantProvider` knows which.
namespace Game::Winning {

using Services::Levels::TriggerSource;

// Where the player goes from there.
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

// What comes before the plain win screen goes on.
class IWinScreenNextPressedHandler {
public:
    virtual ~IWinScreenNextPressedHandler() = default;
    virtual void Handle(const std::function<void()>& proceed) = 0;
};

// Only so many levels can be played without a network.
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

// An offer that a win screen shows while it opens. `analyticsScreenKey` says where that is.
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

// The main screen shows them.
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
