#pragma once

#include "Game/Losing/BasePreLosePopupView.h"
#include "Game/Losing/PreLosePresenter.h"

namespace Game::Losing {

struct IOutOfMovesView : IRewardedLoseView {
    virtual void SetMovesState(bool softCurrencyActive, int32_t cost, int32_t movesCount, int32_t movesForAds) = 0;
};

class OutOfMovesPopupView : public BasePreLosePopupView<IOutOfMovesView> {
    void SetMovesState(bool softCurrencyActive, int32_t cost, int32_t movesCount, int32_t movesForAds) override {
        OfferCoins(softCurrencyActive);
        const std::string offered = std::to_string(softCurrencyActive ? movesCount : movesForAds);
        m_more->SetText("+" + offered);
        m_description->SetTextByKey("OutOfMovesPopup/Description", {offered});
        m_buyText->SetTextByKey("OutOfMovesPopup/Continue", {std::to_string(cost)});
        m_rewardedText->SetTextByKey("OutOfMovesPopup/AddMoves", {std::to_string(movesForAds)});
    }

    Control<Label> m_more{this, "More"};
    Control<Label> m_description{this, "Text"};
};

// Opens when no moves are left and some categories are incomplete.
class OutOfMovesPresenter : public PreLosePresenter<IOutOfMovesView, LoseScreenPayload> {
    using PreLosePresenter::PreLosePresenter;

    void Initialize() override {
        FollowMovesOffer();
        Open({.window = GameWindowsNames::LoseWindow,
              .screenName = "out_of_moves",
              .rescue = &MovesRescue,
              .callingSource = Services::Revive::ReviveBoxCallingSource::OutOfMovesPopup,
              .cardsLeft = Payload().cardsLeft,
              .reportedCardsLeft = Payload().cardsLeft});
    }
    void ShowOffer(bool isSoftCurrencyActive, int32_t cost) override {
        const auto& amounts = m_boostersConfig;
        View().SetMovesState(isSoftCurrencyActive, cost, amounts.amountMovesRevive, amounts.amountMovesReviveAds);
    }
    Task<> OnTryAgainPressed() override { return GiveUpAsync(AreYouSureCallingSource::OutOfMoves); }
};

}
