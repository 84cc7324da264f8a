#include "Game/Services/Trade/WebShop/AppChargePaymentProvider.h"

#include "Engine/Tasks/Together.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::WebShop {

using Engine::Task;
using Windows::PaymentChoiceResult;

namespace {

constexpr double CheckoutHandoffTimeoutSeconds = 5;

// `Wait` ends when another app, such as the browser, covers the game.
class AppCoveredSignal : public Velmora::Lifecycle::IApplicationEventsListener {
public:
    Task<> Wait() { co_await m_covered.Wait(); }
    Task<> OnFocus(bool hasFocus) override {
        if (!hasFocus) m_covered.SetValue();
        co_return;
    }
    Task<> OnPause(bool isPaused) override {
        if (isPaused) m_covered.SetValue();
        co_return;
    }

private:
    Engine::TaskSource<> m_covered;
};

}

Task<bool> AppChargePaymentProvider::CanHandleAsync(std::string productId) {
    const std::string offerId = m_products.TryResolveOfferId(productId);
    if (offerId.empty() || !co_await Get<AppChargeAvailabilityService>().IsAvailableAsync()) co_return false;
    co_return Get<AppChargeOffersProvider>().FindCachedOffer(offerId) != nullptr;
}

Task<bool> AppChargePaymentProvider::TryHandleAsync(std::string productId, std::string placement) {
    const std::string offerId = m_products.TryResolveOfferId(productId);
    if (!Get<AppChargeOffersProvider>().FindCachedOffer(offerId)) co_return false;
    for (auto* screen : Services().All<Purchases::IAlternativePaymentUiOverride>()) {
        if (screen->Handles(productId)) co_return co_await screen->ShowAsync(productId, placement);
    }
    co_return co_await LetPlayerChooseAsync(productId, offerId, placement);
}

Task<bool> AppChargePaymentProvider::PurchaseDirectlyAsync(std::string productId, std::string placement) {
    const std::string offerId = m_products.TryResolveOfferId(productId);
    co_return !offerId.empty() && co_await Get<IAppChargeCheckout>().PurchaseAsync(offerId, placement);
}

Task<bool> AppChargePaymentProvider::LetPlayerChooseAsync(std::string productId, std::string offerId,
                                                          std::string placement) {
    const Velmora::Memory::MemoryContextSource memory =
        Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    const Engine::TaskSource<PaymentChoiceResult> chosen;
    const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Windows::GameWindowsNames::PaymentChoicePopup);
    auto& windows = Get<Velmora::Windows::WindowsService>();
    auto popup =
        co_await windows.ShowAsync(id, Windows::PaymentChoicePopupPayload{chosen, productId, offerId, placement}, memory);
    if (!popup) co_return false;
    const PaymentChoiceResult result = co_await chosen.Wait();
    // The popup stays open until the browser covers the game, so that the player does not see the screen behind the
    // popup.
    if (result == PaymentChoiceResult::BuyOnWeb) co_await WaitUntilCheckoutIsVisibleAsync();
    co_await popup.CloseAsync();
    co_return result != PaymentChoiceResult::BuyInApp;
}

Task<> AppChargePaymentProvider::WaitUntilCheckoutIsVisibleAsync() {
    AppCoveredSignal signal;
    const auto listening = Get<Velmora::Lifecycle::ApplicationEventsInvoker>().AddListener(
        signal, Velmora::Lifecycle::ListenerPriorityLevel::High);
    Task<> covered = signal.Wait();
    Task<> tooLong = [](Engine::Frame& frame) -> Task<> {
        co_await frame.Seconds(CheckoutHandoffTimeoutSeconds, {}, Engine::TimeKind::Unscaled);
    }(Get<Engine::Frame>());
    co_await Engine::FirstOf(covered, tooLong);
}

}
