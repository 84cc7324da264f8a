#include "Game/Losing/NeedMoreLivesPopup.h"

#include "Engine/Movement/Clips/Clip.h"
#include "Game/Losing/InterstitialShowHelper.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/InternetReachability/INoInternetPopupService.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Session/LevelFailedPopupService.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Losing {

using namespace Services::InternetReachability;
using Services::Levels::GameplayState;
using Services::Levels::GameplayUIStateEvent;

void NeedMoreLivesPopupView::Initialize() {
    // The ribbon and the close button overlap the picture, so they must be drawn after it.
    m_ribbon->SetAsLastSibling();
    m_close->Owner().SetAsLastSibling();
    On(m_heart->event, [this](const Engine::Movement::ClipEvent&) { ShowCurrentLivesAmount(m_newLivesAmount); });
}

void NeedMoreLivesPopupView::ShowCurrentLivesAmount(int32_t currentLives) {
    m_amount->SetText(std::to_string(currentLives));
    m_title->SetTextByKey(currentLives > 0 ? "NeedMoreLivesPopup/Left" : "NeedMoreLivesPopup/Title",
                          {std::to_string(currentLives)});
}

void NeedMoreLivesPopupView::ShowCurrentLivesAmountAnimated(int32_t currentLives) {
    m_newLivesAmount = currentLives;
    m_heart->Play("pulse");
}

void NeedMoreLivesPopupView::DisplayTimerValue(const std::string& time, float part) {
    m_time->SetTextByKey("NeedMoreLivesPopup/NextLife", {time});
    m_filling->anchor.max.y = std::clamp(part, 0.0f, 1.0f);
}

void NeedMoreLivesPopupPresenter::Initialize() {
    On(View().ClosePressed, [this] { return OnClosePressed(); });
    On(View().GetLivesByAdsPressed, [this] { return OnAdsPressed(); });
    On(View().GetLivesByCurrencyPressed, [this] { OnCurrencyPressed(); });
    On(View().PlayPressed, [this] { return OnPlayPressed(); });
    KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::NeedMoreLivesPopup));

    On(m_lives.OnLifeRestored, [this] { OnLivesChanged(); });
    On(m_lives.OnLifeSpent, [this] { OnLivesChanged(); });
    On(m_lives.OnLimitsReset, [this] { SetupView(); });
    On(m_timeLeft.OnTimerChanged, [this] { ShowTimer(); });

    m_analytics.SendPopupShowEvent(
        {.placement = Placement(), .screenName = "need_more_lives", .rewardedAmount = AdsLeftForAnalytics()});
    SetupView();
    ShowTimer();
    m_banner.Setup(View(), LivesBannerArea::IsInLevel(Payload().calledInGame), false);
    if (m_lives.AreLivesFull()) Run(CloseWithTransitionAsync());
}

int32_t NeedMoreLivesPopupPresenter::AdsLeftForAnalytics() {
    return m_lives.LifeRestoreByAdsEnable() && m_lives.HasAdsRestoreLimit() ? m_lives.AdsLeftInDayAmount() : -1;
}

void NeedMoreLivesPopupPresenter::Track(const char* action) {
    m_analytics.SendPopupActionEvent({.placement = Placement(),
                                      .screenName = "need_more_lives",
                                      .action = action,
                                      .rewardedAmount = AdsLeftForAnalytics()});
}

void NeedMoreLivesPopupPresenter::SetupView() {
    View().ShowCurrentLivesAmount(m_lives.CurrentLives());
    View().SetAdsButtonActive(m_lives.LifeRestoreByAdsEnable() &&
                              (!m_lives.HasAdsRestoreLimit() || m_lives.AdsLeftInDayAmount() > 0));
    View().SetCurrencyButtonActive(m_lives.LifeRestoreByCurrencyEnable());
    View().ShowPurchasePrice(m_lives.GetPurchaseByCurrencyPrice());
    ShowPlayButton();
}

void NeedMoreLivesPopupPresenter::ShowTimer() {
    const float seconds = m_timeLeft.SecondsUntilRestoreNextLife();
    const auto whole = static_cast<float>(Get<Services::Configuration::LivesConfig>().lifeRestoreSec);
    View().DisplayTimerValue(Get<Services::Localization::ITimerFormatter>().FormatTime(seconds, false), 1 - seconds / whole);
}

void NeedMoreLivesPopupPresenter::OnLivesChanged() {
    View().ShowCurrentLivesAmountAnimated(m_lives.CurrentLives());
    ShowPlayButton();
    if (m_lives.AreLivesFull()) Run(CloseWithTransitionAsync());
}

Task<> NeedMoreLivesPopupPresenter::OnAdsPressed() {
    Track("get_life");
    if (!Get<InternetReachabilityPollingService>().IsReachable()) co_return co_await ShowNoInternetPopupAsync();
    if (co_await m_lives.TakeLifeByAdsAsync()) OnLifeBought();
}

Task<> NeedMoreLivesPopupPresenter::ShowNoInternetPopupAsync() {
    const auto& internet = Get<IInternetReachabilityProvider>();
    auto& popup = Get<INoInternetPopupService>();
    TaskSource<> done;
    co_await popup.ShowAsync({.onRetry =
                                  [&internet, done]() mutable {
                                      if (internet.IsReachable()) done.SetValue();
                                  },
                              .onClose = [done]() mutable { done.SetValue(); },
                              .showAsServerUnavailable = internet.IsReachable(),
                              .placement = "need_more_lives"});
    co_await done.Wait();
    co_await popup.CloseAsync();
}

void NeedMoreLivesPopupPresenter::OnCurrencyPressed() {
    Track("get_life");
    if (m_lives.TryPurchaseLife(Payload().calledInGame)) return OnLifeBought();
    // If the shop is already open below this popup, closing the popup is enough.
    const auto open = Get<Velmora::Windows::WindowsService>().OpenWindows();
    const auto shop = Resolve(GameWindowsNames::ShopView);
    if (std::ranges::find(open, shop.Id()) != open.end()) return Run(CloseWithTransitionAsync());
    Run(Windows().ShowAsync(shop, ShopWindowPayload{"need_more_lives"}));
}

void NeedMoreLivesPopupPresenter::OnLifeBought() {
    SetupView();
    if (!Payload().allowMultiplePurchase || m_lives.AreLivesFull()) Run(CloseWithTransitionAsync());
}

Task<> NeedMoreLivesPopupPresenter::CloseWithTransitionAsync() {
    if (std::exchange(m_closeRequested, true)) co_return;
    co_await CloseAsync();
    if (Payload().calledInGame) co_await Get<Session::LevelFailedPopupService>().ShowAsync(false);
}

Task<> NeedMoreLivesPopupPresenter::OnPlayPressed() {
    if (std::exchange(m_closeRequested, true)) co_return;
    Track("close");
    co_await CloseAsync();
    Payload().wantsToPlay.SetValue(true);
}

Task<> NeedMoreLivesPopupPresenter::OnClosePressed() {
    Track("close");
    if (std::exchange(m_closeRequested, true)) co_return;
    m_lives.SetAdsBannerAllowed(true);
    co_await Get<Velmora::Input::BlockableInput>().WithBlockUI(CloseAsync());
    if (!Payload().transferOnMainMenuAfterCloseClicked) co_return;
    co_await Get<InterstitialShowHelper>().ShowInterstitialWithBlockAsync("add_life");
    Get<Services::TopBar::CoinsButtonStateService>().SetBaseActive(false);
    if (Payload().calledInGame) Get<Services::Lives::LivesSpendProvider>().MarkLifeCanBeSpent();
    Get<Velmora::Layers::LayerCommunicatorService>().Send(
        GameplayUIStateEvent{GameplayState::Home, Services::Levels::TriggerSource::NeedMoreLivesPopup});
}

}
