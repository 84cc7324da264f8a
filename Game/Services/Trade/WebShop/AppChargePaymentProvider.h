#pragma once

#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"
#include "Game/Services/Trade/Purchases/IPaymentChoiceAvailability.h"
#include "Game/Services/Trade/WebShop/AppChargeOffers.h"

namespace Game::Services::WebShop {

class AppChargePaymentProvider : public Purchases::IAlternativePaymentProvider, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    std::string ProviderId() const override { return "appcharge"; }
    Engine::Task<bool> CanHandleAsync(std::string productId) override;
    Engine::Task<bool> TryHandleAsync(std::string productId, std::string placement) override;
    Engine::Task<bool> PurchaseDirectlyAsync(std::string productId, std::string placement) override;

private:
    Engine::Task<bool> LetPlayerChooseAsync(std::string productId, std::string offerId, std::string placement);
    Engine::Task<> WaitUntilCheckoutIsVisibleAsync();

    const IAppChargeOfferProductMapper& m_products = Get();
};

class AppChargePaymentChoiceAvailability : public Purchases::IPaymentChoiceAvailability, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    bool WillShowPaymentChoice(std::string_view productId) const override {
        const std::string offerId = Get<IAppChargeOfferProductMapper>().TryResolveOfferId(productId);
        return !offerId.empty() && Get<AppChargeAvailabilityService>().IsAvailableNow() &&
               Get<AppChargeOffersProvider>().FindCachedOffer(offerId);
    }
};

}
