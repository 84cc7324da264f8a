#pragma once

#include "Game/Losing/BasePreLosePopupView.h"
#include "Game/Losing/PreLosePresenter.h"
#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Player/Lives/ILivesService.h"

namespace Game::Losing {

// Asks for confirmation before the player gives up a level.
struct IAreYouSureView : IRewardedLoseView {
    // For players who come from the pause menu: the purchase button continues the level for free.
    virtual void SetPauseState() = 0;
    virtual void SetNoMovesJokerState(bool softCurrencyActive, int32_t cost) = 0;
    virtual void SetOutOfMovesState(bool softCurrencyActive, int32_t cost, int32_t movesCount, int32_t adsMovesCount) = 0;
};

template <class TContract>
class AreYouSureViewOf : public BasePreLosePopupView<TContract> {
public:
    void SetPauseState() override {
        this->OfferCoins(true);
        this->m_buyText->SetTextByKey("WinStreak/Lose/Button");
    }
    void SetNoMovesJokerState(bool softCurrencyActive, int32_t cost) override {
        this->OfferCoins(softCurrencyActive);
        this->ShowJokerPrice(cost);
        this->m_rewardedText->SetTextByKey("NoMovesPopup/UseJoker");
    }
    void SetOutOfMovesState(bool softCurrencyActive, int32_t cost, int32_t movesCount, int32_t adsMovesCount) override {
        this->OfferCoins(softCurrencyActive);
        this->m_buyText->SetTextByKey("OutOfMovesPopup/BuyMoves", {std::to_string(movesCount), std::to_string(cost)});
        this->m_rewardedText->SetTextByKey("OutOfMovesPopup/AddMoves", {std::to_string(adsMovesCount)});
    }
};

template <class TContract, class TPayload>
class AreYouSurePresenterOf : public PreLosePresenter<TContract, TPayload> {
public:
    using PreLosePresenter<TContract, TPayload>::PreLosePresenter;

protected:
    AreYouSureCallingSource From() const { return static_cast<AreYouSureCallingSource>(this->Payload().callingSource); }
    bool IsFromPause() const { return From() == AreYouSureCallingSource::PauseMenu; }
    const Rescue* RescueFor() const {
        return IsFromPause() ? nullptr : From() == AreYouSureCallingSource::NoMoves ? &JokerRescue : &MovesRescue;
    }
    std::string RestartAdPlacement() const {
        using Services::Ads::RewardedPlacement;
        return std::string(Engine::NameOf(IsFromPause()                                ? RewardedPlacement::settings
                                          : From() == AreYouSureCallingSource::NoMoves ? RewardedPlacement::no_moves_left
                                                                                       : RewardedPlacement::out_of_moves));
    }

    void ShowOffer(bool isSoftCurrencyActive, int32_t cost) override {
        const auto& amounts = this->m_boostersConfig;
        switch (From()) {
            case AreYouSureCallingSource::PauseMenu:
                return this->View().SetPauseState();
            case AreYouSureCallingSource::NoMoves:
                return this->View().SetNoMovesJokerState(isSoftCurrencyActive, cost);
            case AreYouSureCallingSource::OutOfMoves:
                return this->View().SetOutOfMovesState(isSoftCurrencyActive, cost, amounts.amountMovesRevive,
                                                       amounts.amountMovesReviveAds);
        }
    }

    Task<> OnBuyPressed() override {
        if (!IsFromPause()) co_return co_await PreLosePresenter<TContract, TPayload>::OnBuyPressed();
        this->m_analytics.SendScreenActionEvent(Gameplay, this->GetTerms().screenName, "close");
        this->template Get<Services::Time::InactivityService>().Resume("Pause");
        this->m_layers.Send(UpdateHoodStateEvent{InvokeSource::GameScreen});
        this->m_winStreak.SetUserAcceptedLoseStreak(false);
        co_await this->CloseAsync();
    }
};

struct IAreYouSureGeneralPopupView : IAreYouSureView {
    virtual void ShowLosses(std::vector<AreYouSureProgressLossData> losses) = 0;
    virtual void SwitchViewToLivesProgress() = 0;
    virtual void TriggerTokensToLivesAnimation() = 0;
};

// One item in the list of losses, with its amount.
class AreYouSureProgressLooseElement : public BaseView {
public:
    // Each item appears a little later than the one before.
    void Initialize(const std::string& text, float scale, size_t index) {
        m_text->SetText(text);
        Owner().SetScale(scale);
        m_animator->Play("show", -0.15f * static_cast<float>(index));
    }

private:
    Control<Label> m_text{this, "Amount"};
    Control<Animator> m_animator{this, ""};
};

class AreYouSureGeneralPopupView : public AreYouSureViewOf<IAreYouSureGeneralPopupView> {
    void ShowLosses(std::vector<AreYouSureProgressLossData> losses) override;
    void SwitchViewToLivesProgress() override { m_progress->Show("lives", 1); }
    // Called after the first press on the button for giving up. Changes the title and the button's text, so that the
    // window does not ask the same question twice.
    void TriggerTokensToLivesAnimation() override {
        m_progress->Play("lives");
        m_title->SetTextByKey("LevelRestartPopup/Title");
        m_giveUpText->SetTextByKey("LevelRestartPopup/Restart");
    }

    Control<Label> m_title{this, "Ribbon"};
    Control<Label> m_giveUpText{this, "GiveUp"};
    Control<Animator> m_progress{this, "Progress"};
    Control<Engine::Area> m_scene{this, "Scene"};
    Control<Object> m_question{this, "Question"};
    Control<Object> m_firstRow{this, "FirstRow"};
    Control<Object> m_secondRow{this, "SecondRow"};
};

class AreYouSurePopupGeneralPresenter : public AreYouSurePresenterOf<IAreYouSureGeneralPopupView, AreYouSureGeneralPayload> {
    using AreYouSurePresenterOf::AreYouSurePresenterOf;

    void Initialize() override;
    Task<> OnTryAgainPressed() override;
    void OnGivenUp(bool) override { m_winStreak.LoseStreak(); }
    void TrackGivingUp() override;

    bool CanShowLivesProgressLoose() const;

    Services::Lives::ILivesService& m_lives = Get();
    bool m_isLivesProgressShown = false;
};

}
