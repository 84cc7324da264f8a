#pragma once

#include "Game/Losing/LivesBannerArea.h"
#include "Game/Losing/LivesPopupView.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Player/Lives/LostLife.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Losing {

struct ILevelFailedPopupView : IContract, IOfferBannerViewHost {
    Signal<> Activated, ClosePressed, TryAgainPressed;
    virtual void SetLives(const Services::Lives::LostLife& life) = 0;
    virtual void ShowBrokenHeartAnimation() = 0;
    virtual void ForceShowBrokenHeart() = 0;
};

class LevelFailedPopupView : public LivesPopupView<ILevelFailedPopupView> {
    void AfterShow() override { Activated.Fire(); }
    void SetLives(const Services::Lives::LostLife& life) override {
        m_lostLife->SetActive(life.isLost);
        life.ShowIn(*m_text, "LevelFailedPopup/Description", "LevelFailedPopup/Lives");
    }
    void ShowBrokenHeartAnimation() override { m_heart->Play("break"); }
    void ForceShowBrokenHeart() override { m_heart->Show("break", 1); }

    Control<Button> m_close{this, "Close", ClosePressed};
    Control<Button> m_home{this, "Home", ClosePressed};
    Control<Button> m_tryAgain{this, "TryAgain", TryAgainPressed};
    Control<Label> m_text{this, "Text"};
    Control<Animator> m_heart{this, "Heart"};
    Control<Object> m_lostLife{this, "Heart/Less/Badge"};
};

// Opens after a lost level if there are no boosters to choose for the next try.
class LevelFailedPopupPresenter : public Presenter<ILevelFailedPopupView, LevelFailedPopupPayload> {
public:
    explicit LevelFailedPopupPresenter(Engine::Container& services) : Presenter(services), m_banner(services) {}

private:
    void Initialize() override;
    void Release() override;

    // Returns false if this attempt has already cost a life.
    bool TakeLife();
    Task<> OnTryAgainPressed();
    Task<> OnClosePressed();
    Task<> LeaveAsync(Services::Levels::GameplayState wish, Services::Levels::TriggerSource source);

    void Track(const char* action);

    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
    Services::Lives::ILivesService& m_lives = Get();
    Services::Lives::LivesSpendProvider& m_spending = Get();
    LivesBannerArea m_banner;
};

}
