#include "Game/Winning/WinScreenPolicies.h"

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetGameChecker.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetPopupService.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Interface/Offers/IStarterOfferService.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Trade/Purchases/Contents/IRewardsCompleteFlow.h"
#include "Game/Session/MainFlowVariantProvider.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Winning {

using namespace Services;
using Engine::Task;
using InternetReachability::INoInternetPopupService;
using LayerCommunication::UpdateShopPlacementEvent;
using Levels::GameplayState;
using Levels::GameplayUIStateEvent;
using Velmora::Layers::LayerCommunicatorService;

LegacyWinScreenContinuePolicy::LegacyWinScreenContinuePolicy(Engine::Container& services)
    : ServiceUser(services), m_saving(Get<Engine::Frame>().Errors()) {}

// Pays all pending rewards now, so that the player can use them in the next level. Otherwise they would be paid only on
// the main screen.
void LegacyWinScreenContinuePolicy::Execute(TriggerSource source) {
    auto& rewards = Get<RewardsBuffer::RewardsBufferService>();
    m_saving.Run(rewards.ClaimAsync(rewards.GetAllUnclaimed()));
    Get<Economy::CoinAwardService>().FlushPending();
    auto& layers = Get<LayerCommunicatorService>();
    layers.Send(UpdateShopPlacementEvent{"in_game"});
    layers.Send(GameplayUIStateEvent{GameplayState::NextLevel, source});
}

void MainFlowWinScreenContinuePolicy::Execute(TriggerSource source) {
    auto& layers = Get<LayerCommunicatorService>();
    layers.Send(UpdateShopPlacementEvent{"main"});
    layers.Send(GameplayUIStateEvent{GameplayState::Home, source});
}

LegacyWinScreenNextPressedHandler::LegacyWinScreenNextPressedHandler(Engine::Container& services)
    : ServiceUser(services), m_showing(Get<Engine::Frame>().Errors()) {}

void LegacyWinScreenNextPressedHandler::Handle(const std::function<void()>& proceed) {
    if (Get<InternetReachability::INoInternetGameChecker>().CanPlayWithoutInternet()) {
        proceed();
    } else {
        ShowNoInternet();
    }
}

// The popup's button only closes it. The player has to press "Next" again.
void LegacyWinScreenNextPressedHandler::ShowNoInternet() {
    auto& popup = Get<INoInternetPopupService>();
    m_showing.Run(popup.ShowAsync({.onRetry = [this, &popup] { m_showing.Run(popup.CloseAsync()); }, .placement = "win"}));
}

static constexpr double OfferShowDelay = 0.5;
static constexpr double ButtonShowDelay = 0.25;

template <class Offer, class Show>
static Task<> ShowOffer(Engine::Container& services, Offer& offer, Show show) {
    auto& frame = services.Get<Engine::Frame>();
    if (co_await offer.CanShowPopupAsync(false)) co_await frame.Seconds(OfferShowDelay);
    co_await show();
    if (auto* bought = services.Try<Purchases::IRewardsCompleteFlow>()) co_await bought->WaitForCloseAsync();
    co_await frame.Seconds(ButtonShowDelay);
}

Task<> LegacyWinScreenStarterOfferPolicy::ExecuteAsync(std::string analyticsScreenKey) {
    auto* offer = Services().Try<Offers::IStarterOfferService>();
    if (!offer) co_return;
    const auto show = [&] { return offer->TryShowStarterOfferPopupAsync(analyticsScreenKey); };
    co_await ShowOffer(Services(), *offer, show);
}

Task<> LegacyWinScreenPiggyBankPolicy::ExecuteAsync(std::string analyticsScreenKey) {
    auto* piggyBank = Services().Try<Offers::IPiggyBankService>();
    if (!piggyBank) co_return;
    const auto show = [&] { return piggyBank->TryShowPiggyBankPopupAsync(analyticsScreenKey); };
    co_await ShowOffer(Services(), *piggyBank, show);
}

void InstallWinScreenPolicies(Engine::Container& container) {
    using Session::RegisterMainFlowVariants;
    RegisterMainFlowVariants<IWinScreenContinuePolicy, LegacyWinScreenContinuePolicy, MainFlowWinScreenContinuePolicy>(
        container);
    RegisterMainFlowVariants<IWinScreenNextPressedHandler, LegacyWinScreenNextPressedHandler,
                             NoOpWinScreenNextPressedHandler>(container);
    RegisterMainFlowVariants<IWinScreenStarterOfferPolicy, LegacyWinScreenStarterOfferPolicy,
                             NoOpWinScreenStarterOfferPolicy>(container);
    RegisterMainFlowVariants<IWinScreenPiggyBankPolicy, LegacyWinScreenPiggyBankPolicy, NoOpWinScreenPiggyBankPolicy>(
        container);
}

}
