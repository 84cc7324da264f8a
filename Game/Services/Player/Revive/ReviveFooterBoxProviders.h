#pragma once

#include "Game/Services/Connections/Analytics/GameplayAnalyticsProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Interface/Offers/OffersOnRevive.h"
#include "Game/Services/Player/Revive/IRevivePopupFooterBoxService.h"
#include "Game/Services/Player/Revive/ReviveMovesOfferService.h"

namespace Game::Services::Revive {

class IReviveFooterBoxProvider {
public:
    virtual ~IReviveFooterBoxProvider() = default;

    // Fires when the box must be hidden, for example after a purchase.
    Engine::Signal<> Hidden;

    // The id of the box in `reviveBottomBoxConfig`.
    virtual std::string_view Id() const = 0;
    virtual bool CanShow(const ReviveFooterContext& context) = 0;
    virtual Engine::Task<std::optional<ReviveFooterBox>> CreateDataAsync(std::string placement) = 0;
    // Called when the box becomes visible.
    virtual void Activate() {}
};

class ReviveMovesOfferFooterBoxProvider : public IReviveFooterBoxProvider, Engine::ServiceUser {
public:
    explicit ReviveMovesOfferFooterBoxProvider(Engine::Container& services);

    std::string_view Id() const override { return "moves_offer"; }
    bool CanShow(const ReviveFooterContext& context) override;
    Engine::Task<std::optional<ReviveFooterBox>> CreateDataAsync(std::string placement) override;

private:
    const Configuration::RevivesMovesOfferConfig& m_config = Get<Configuration::RevivesMovesOfferConfig>();
    IReviveMovesOfferService& m_offer = Get();
    ReviveMovesOfferPurchaseService& m_store = Get();
    ReviveMovesOfferNotifier& m_notifier = Get();
    // The number of moves that the box offers.
    int32_t m_lastMovesToAdd = 0;
    Engine::Subscription m_purchaseRequested;
};

// The following providers are registered by the installers of their offers, not by InstallRevive.

class StarterOfferFooterBoxProvider : public IReviveFooterBoxProvider {
public:
    StarterOfferFooterBoxProvider(Offers::IStarterOfferOnRevive& offer, const Purchases::IAPPurchaseService& store);

    std::string_view Id() const override { return "starter_offer"; }
    bool CanShow(const ReviveFooterContext& context) override;
    Engine::Task<std::optional<ReviveFooterBox>> CreateDataAsync(std::string placement) override;
    void Activate() override { m_offer.StartTimer(); }

private:
    Offers::IStarterOfferOnRevive& m_offer;
    const Purchases::IAPPurchaseService& m_store;
    Engine::Subscription m_ended;
    Engine::Subscription m_purchased;
};

class PiggyBankFooterBoxProvider : public IReviveFooterBoxProvider {
public:
    PiggyBankFooterBoxProvider(Offers::IPiggyBankOnRevive& offer, const Purchases::IAPPurchaseService& store);

    std::string_view Id() const override { return "piggy_bank"; }
    bool CanShow(const ReviveFooterContext& context) override;
    Engine::Task<std::optional<ReviveFooterBox>> CreateDataAsync(std::string placement) override;
    void Activate() override { m_offer.StartTimer(); }

private:
    Offers::IPiggyBankOnRevive& m_offer;
    const Purchases::IAPPurchaseService& m_store;
    Engine::Subscription m_ended;
    Engine::Subscription m_purchased;
};

class BirthdayOfferFooterBoxProvider : public IReviveFooterBoxProvider, Engine::ServiceUser {
public:
    explicit BirthdayOfferFooterBoxProvider(Engine::Container& services);

    std::string_view Id() const override { return "bd_offer"; }
    bool CanShow(const ReviveFooterContext&) override { return m_offer.IsOfferActive(); }
    Engine::Task<std::optional<ReviveFooterBox>> CreateDataAsync(std::string placement) override;

private:
    Engine::Task<> HideLater();

    Offers::IBirthdayOfferOnRevive& m_offer = Get();
    Engine::Frame& m_frame = Get();
    Engine::Subscription m_ended;
    Engine::Subscription m_purchased;
    Engine::TaskScope m_hiding;
};

}
