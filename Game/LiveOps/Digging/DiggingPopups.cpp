#include "Game/LiveOps/Digging/DiggingPopups.h"

#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"

namespace Game::LiveOps::Digging {

namespace Keys = DiggingAnalyticsKeys;
using Services::Purchases::TrimFullProductId;

void DiggingTokenOfferPopupPresenter::Initialize() {
    On(View().ClosePressed, [this] {
        Track(Keys::Close);
        return AnswerAsync(false);
    });
    On(View().BuyPressed, [this]() -> Task<> {
        Track(Keys::IapClick);
        co_await Get<Services::Purchases::PurchaseFlow>().BuyAsync(DiggingTokenPack::ProductId, "digging_tokens");
    });
    On(Get<Services::Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted,
       [this](const std::string& productId, bool isBought) -> Task<> {
           if (TrimFullProductId(productId) == TrimFullProductId(DiggingTokenPack::ProductId))
               co_await AnswerAsync(isBought);
       });
    On(Get<Services::Purchases::IIAPPurchasesNotifier>().FiredStoreInitializationComplete, [this](bool) { ShowPrice(); });
    View().SetTokenAmount(Payload().tokenAmount, m_digging.TokenAmountWin());
    ShowPrice();

    auto& userData = Get<Services::Saves::UserDataService>();
    m_offerIteration = Services::Saves::RegisterShow(userData.Data<Services::Saves::OfferShowIterationData>(),
                                                     DiggingTokenPack::ProductId, Keys::ScreenDiggingOffer);
    userData.SavePlayerData();
    m_analytics.SendPopupShow(m_digging.EventId(), Keys::Offer);
    m_analytics.SendOfferOnboardingShow(m_digging.EventId(), DiggingTokenPack::ProductId, m_offerIteration);
}

void DiggingTokenOfferPopupPresenter::ShowPrice() {
    const auto& store = Get<Services::Purchases::IAPPurchaseService>();
    const std::string_view id = TrimFullProductId(DiggingTokenPack::ProductId);
    View().SetPrice(store.IsInitialized() ? Shop::PackPrice{store.GetProductPrice(id), store.GetProductPriceWithISO(id)}
                                          : Shop::PackPrice());
}

void DiggingTokenOfferPopupPresenter::Track(const char* action) {
    m_analytics.SendPopupClick(m_digging.EventId(), Keys::Offer, action);
    m_analytics.SendOfferClick(m_digging.EventId(), action, DiggingTokenPack::ProductId, m_offerIteration);
}

Task<> DiggingTokenOfferPopupPresenter::AnswerAsync(bool isBought) {
    Payload().completionSource.SetValue(isBought);
    return CloseAsync();
}

}
