#pragma once

#include "Game/LiveOps/DecoyOffer/DecoyOfferLifecycleController.h"
#include "Game/LiveOps/Offers/OfferWidget.h"
#include "Game/Services/Interface/Offers/IDecoyOfferService.h"

namespace Game::LiveOps::DecoyOffer {

class DecoyOfferService : public OfferService, public Services::Offers::IDecoyOfferService {
public:
    explicit DecoyOfferService(Engine::Container& services)
        : OfferService(services, "decoy_offer", services.Get<DecoyOfferLifecycleController>()) {}

    Task<bool> TryShowPopupAsync(bool isWidget) override { return CanOpenPopupAsync(isWidget); }
    Task<> TryShowDecoyOfferPopupAsync(std::string placement) override;
    Services::Offers::DecoyOfferAnalyticsContext GetAnalyticsContext() const override;
};

class DecoyOfferWidget : public OfferWidget {
public:
    explicit DecoyOfferWidget(Engine::Container& services)
        : OfferWidget(services, services.Get<DecoyOfferLifecycleController>(), services.Get<DecoyOfferService>()) {}
    Task<> HandleTapAsync() override { return Get<DecoyOfferService>().TryShowDecoyOfferPopupAsync("widget"); }
};

}
