#pragma once

#include "Game/LiveOps/DecoyOffer/DecoyOfferPurchaseService.h"
#include "Game/LiveOps/Offers/OfferWidget.h"
#include "Game/Services/Interface/Offers/IDecoyOfferService.h"

namespace Game::LiveOps::DecoyOffer {

class DecoyOfferPopupController : public FeaturePopupController {
public:
    explicit DecoyOfferPopupController(Engine::Container& services) : FeaturePopupController(services, "Decoy offer") {}
};

// Packs that lie side by side on some days, so that one of them looks best.
class DecoyOfferService : public OfferService, public Services::Offers::IDecoyOfferService {
public:
    explicit DecoyOfferService(Engine::Container& services);

    Task<bool> TryShowPopupAsync(bool isWidget) override;
    Task<> TryShowDecoyOfferPopupAsync(std::string placement) override;
    Services::Offers::DecoyOfferAnalyticsContext GetAnalyticsContext() const override;
    void StartTimer() override;

private:
    const DecoyOfferLifecycleController& m_lifecycle = Get<DecoyOfferLifecycleController>();
    DecoyOfferTimer& m_timer = Get<DecoyOfferTimer>();
};

class DecoyOfferWidget : public OfferWidget {
public:
    explicit DecoyOfferWidget(Engine::Container& services) : OfferWidget(services, services.Get<DecoyOfferService>()) {}
    Task<> HandleTapAsync() override { return Get<DecoyOfferService>().TryShowDecoyOfferPopupAsync("widget"); }
};

}
