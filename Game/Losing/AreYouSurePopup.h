#pragma once

#include "Game/Losing/BasePreLosePopupView.h"
#include "Game/Losing/PreLosePresenter.h"
#include "Game/Services/Lives/ILivesService.h"

namespace Game::Losing {

struct IAreYouSureGeneralPopupView : IRewardedLoseView {
    virtual void ShowLosses(std::vector<AreYouSureProgressLossData> losses) = 0;
    virtual void SwitchViewToLivesProgress() = 0;
    virtual void TriggerTokensToLivesAnimation() = 0;
    // From a pause the player simply plays on.
    virtual void SetPauseState() = 0;
    virtual void SetNoMovesJokerState(bool softCurrencyActive, int32_t cost) = 0;
    virtual void SetOutOfMovesState(bool softCurrencyActive, int32_t cost, int32_t movesCount, int32_t adsMovesCount) = 0;
};

// Something that would be lost, and how much of it.
class AreYouSureProgressLooseElement : public BaseView {
public:
    // Each drops in a little later than the one before.
    void Initialize(const std::string& text, float scale, size_t place) {
        m_text->SetText(text);
        Owner().SetScale(scale);
        m_animator->Play("show", -0.15f * static_cast<float>(place));
    }

private:
    Control<Label> m_text{this, "Amount"};
    Control<Animator> m_animator{this, ""};
};

class AreYouSureGeneralPopupView : public BasePreLosePopupView<IAreYouSureGeneralPopupView> {
    void ShowLosses(std::vector<AreYouSureProgressLossData> losses) override;
    void SwitchViewToLivesProgress() override { m_progress->Show("lives", 1); }
    void TriggerTokensToLivesAnimation() override { m_progress->Play("lives"); }

    void SetPauseState() override {
        OfferCoins(true);
        m_buyText->Say("WinStreak/Lose/Button");
    }
    void SetNoMovesJokerState(bool softCurrencyActive, int32_t cost) override {
        OfferCoins(softCurrencyActive);
        SayJoker(cost);
        m_rewardedText->Say("NoMovesPopup/UseJoker");
    }
    void SetOutOfMovesState(bool softCurrencyActive, int32_t cost, int32_t movesCount, int32_t adsMovesCount) override {
        OfferCoins(softCurrencyActive);
        m_buyText->Say("OutOfMovesPopup/BuyMoves", {std::to_string(movesCount), std::to_string(cost)});
        m_rewardedText->Say("OutOfMovesPopup/AddMoves", {std::to_string(adsMovesCount)});
    }

    Control<Animator> m_progress{this, "Progress"};
    Control<Object> m_firstRow{this, "FirstRow"};
    Control<Object> m_secondRow{this, "SecondRow"};
};

// Whoever gives a level up is told what would go with it, and can still go on as in the window before.
class AreYouSurePopupGeneralPresenter : public PreLosePresenter<IAreYouSureGeneralPopupView, AreYouSureGeneralPayload> {
    using PreLosePresenter::PreLosePresenter;

    void Initialize() override;
    void ShowOffer(bool isSoftCurrencyActive, int32_t cost) override;
    Task<> OnBuyPressed() override;
    Task<> OnTryAgainPressed() override;
    void OnGivenUp(bool) override { m_winStreak.LoseStreak(); }
    void TrackGivingUp() override;

    bool IsFromPause() const { return Payload().callingSource == AreYouSureCallingSource::PauseMenu; }
    bool CanShowLivesProgressLoose() const;

    Services::Lives::ILivesService& m_lives = Get();
    bool m_isLivesProgressShown = false;
};

}
