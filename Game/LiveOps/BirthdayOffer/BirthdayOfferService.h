#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferPopupController.h"
#include "Game/LiveOps/Offers/OfferService.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Interface/Offers/IBirthdayOfferService.h"

namespace Game::LiveOps::BirthdayOffer {

using Services::Offers::IBirthdayOfferService;

// The interface of the birthday offer for the rest of the game, while its feature flag is on.
class BirthdayOfferServiceEnable : public OfferService, public IBirthdayOfferService {
public:
    explicit BirthdayOfferServiceEnable(Engine::Container& services)
        : OfferService(services, BirthdayOfferOpsId, services.Get<BirthdayOfferLifecycleController>()) {}

    bool IsOfferActive() const override { return OfferService::IsOfferActive(); }
    bool IsEnabled() const override { return OfferService::IsEnabled(); }
    Task<bool> TryShowPopupAsync(bool isWidget) override;
    Task<> TryShowBirthdayOfferPopupAsync(std::string placement, bool isWidget) override;
    void MarkPopupShown() override;
    void StartTimer() override { m_offer.StartTimer(); }

    Task<> DisableAsync() override;

protected:
    // Unlike other offers, this one stays enabled after a purchase, because other editions may follow.
    void OnPurchaseCompleted(const std::string& productId) override;

private:
    void StopShowing();

    BirthdayOfferLifecycleController& m_lifecycle = Get();
    BirthdayOfferEditionStateProvider& m_editions = Get();
    BirthdayOfferPopupController& m_popup = Get();
};

class BirthdayOfferServiceDisable : public IBirthdayOfferService, public Services::LiveOps::ILiveOps {
public:
    bool IsOfferActive() const override { return false; }
    bool IsEnabled() const override { return false; }
    Task<bool> TryShowPopupAsync(bool) override { co_return false; }
    Task<> TryShowBirthdayOfferPopupAsync(std::string, bool) override { co_return; }
    void MarkPopupShown() override {}
    void StartTimer() override {}

    std::string_view Id() const override { return BirthdayOfferOpsId; }
    Task<> InitializeAsync() override { co_return; }
    Task<> EnableAsync() override { co_return; }
    Task<> DisableAsync() override { co_return; }
    bool IsAvailable() const override { return false; }
};

// Checks the feature flag at every call, and passes the call on to one of the classes above.
class BirthdayOfferServiceGate : public IBirthdayOfferService, public Services::LiveOps::ILiveOps, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    bool IsOfferActive() const override { return Offer().IsOfferActive(); }
    bool IsEnabled() const override { return Offer().IsEnabled(); }
    Task<bool> TryShowPopupAsync(bool isWidget) override { return Offer().TryShowPopupAsync(isWidget); }
    Task<> TryShowBirthdayOfferPopupAsync(std::string placement, bool isWidget) override {
        return Offer().TryShowBirthdayOfferPopupAsync(std::move(placement), isWidget);
    }
    void MarkPopupShown() override { Offer().MarkPopupShown(); }
    void StartTimer() override { Offer().StartTimer(); }

    std::string_view Id() const override { return BirthdayOfferOpsId; }
    Task<> InitializeAsync() override { return Module().InitializeAsync(); }
    Task<> EnableAsync() override { return Module().EnableAsync(); }
    Task<> DisableAsync() override { return Module().DisableAsync(); }
    bool IsAvailable() const override { return Module().IsAvailable(); }

private:
    template <class Contract>
    Contract& Chosen() const {
        if (m_flags.IsEnabled(Configuration::FeatureFlags::BirthdayOffer)) return m_enabled;
        return m_disabled;
    }
    IBirthdayOfferService& Offer() const { return Chosen<IBirthdayOfferService>(); }
    Services::LiveOps::ILiveOps& Module() const { return Chosen<Services::LiveOps::ILiveOps>(); }

    const Configuration::FeatureFlagService& m_flags = Get<Configuration::FeatureFlagService>();
    BirthdayOfferServiceEnable& m_enabled = Get();
    BirthdayOfferServiceDisable& m_disabled = Get();
};

}
