#pragma once

#include "Game/Losing/LivesBannerArea.h"
#include "Game/Losing/LivesPopupView.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Player/Lives/ILivesService.h"

namespace Game::Losing {

struct INeedMoreLivesPopupView : IContract, IOfferBannerViewHost {
    Signal<> ClosePressed, GetLivesByAdsPressed, GetLivesByCurrencyPressed, PlayPressed;
    virtual void ShowCurrentLivesAmount(int32_t currentLives) = 0;
    virtual void ShowCurrentLivesAmountAnimated(int32_t currentLives) = 0;
    // `part` is the share of the waiting time that has passed, from 0 to 1.
    virtual void DisplayTimerValue(const std::string& time, float part) = 0;
    virtual void SetAdsButtonActive(bool isActive) = 0;
    virtual void SetCurrencyButtonActive(bool isActive) = 0;
    virtual void SetPlayButtonActive(bool isActive) = 0;
    virtual void ShowPurchasePrice(int32_t price) = 0;
};

class NeedMoreLivesPopupView : public LivesPopupView<INeedMoreLivesPopupView> {
    void Initialize() override;
    void ShowCurrentLivesAmount(int32_t currentLives) override;
    void ShowCurrentLivesAmountAnimated(int32_t currentLives) override;
    void DisplayTimerValue(const std::string& time, float part) override;
    void SetAdsButtonActive(bool isActive) override { m_ads->Owner().SetActive(isActive); }
    void SetCurrencyButtonActive(bool isActive) override { m_currency->Owner().SetActive(isActive); }
    void SetPlayButtonActive(bool isActive) override {
        m_play->Owner().SetActive(isActive);
        m_currencyGround->SetSprite(isActive ? "button-blue" : "button-green");
    }
    void ShowPurchasePrice(int32_t price) override { m_price->SetText("<sprite=0> " + std::to_string(price)); }

    Control<Object> m_ribbon{this, "Ribbon"};
    Control<Label> m_title{this, "Ribbon"};
    Control<Button> m_play{this, "Play", PlayPressed};
    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_ads{this, "GetByAds", GetLivesByAdsPressed};
    Control<Button> m_currency{this, "GetByCurrency", GetLivesByCurrencyPressed};
    Control<Image> m_currencyGround{this, "GetByCurrency"};
    Control<Label> m_price{this, "GetByCurrency/Price"};
    Control<Label> m_amount{this, "Amount"};
    Control<Label> m_time{this, "Time"};
    Control<Animator> m_heart{this, "Heart"};
    Control<Engine::Area> m_filling{this, "Filling"};
    int32_t m_newLivesAmount = 0;
};

class NeedMoreLivesPopupPresenter : public Presenter<INeedMoreLivesPopupView, NeedMoreLivesPopupPayload> {
public:
    explicit NeedMoreLivesPopupPresenter(Engine::Container& services) : Presenter(services), m_banner(services) {}

private:
    void Initialize() override;
    void Dispose() override { m_banner.Release(); }

    void SetupView();
    void ShowPlayButton() { View().SetPlayButtonActive(Payload().wantsToPlay && m_lives.CurrentLives() > 0); }
    void ShowTimer();
    void OnLivesChanged();
    Task<> OnAdsPressed();
    void OnCurrencyPressed();
    Task<> OnClosePressed();
    Task<> OnPlayPressed();
    Task<> ShowNoInternetPopupAsync();

    void OnLifeBought();
    Task<> CloseWithTransitionAsync();

    std::string Placement() const { return Payload().calledInGame ? "in_game" : "main"; }
    int32_t AdsLeftForAnalytics();
    void Track(const char* action);

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    Services::Lives::ILivesService& m_lives = Get();
    Services::Lives::ILimitLifeTimeLeftProvider& m_timeLeft = Get();
    LivesBannerArea m_banner;
    bool m_closeRequested = false;
};

}
