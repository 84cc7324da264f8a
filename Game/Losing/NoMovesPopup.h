#pragma once

#include "Game/Losing/BasePreLosePopupView.h"
#include "Game/Losing/PreLosePresenter.h"

namespace Game::Losing {

struct INoMovesView : IRewardedLoseView {
    virtual void SetJokerState(bool softCurrencyActive, int32_t cost) = 0;
};

class NoMovesPopupView : public BasePreLosePopupView<INoMovesView> {
    void SetJokerState(bool softCurrencyActive, int32_t cost) override {
        OfferCoins(softCurrencyActive);
        ShowJokerPrice(cost);
    }
};

// Opens when the player has moves left, but no card can be moved.
class NoMovesPopupPresenter : public PreLosePresenter<INoMovesView, NoMovesPayload> {
    using PreLosePresenter::PreLosePresenter;

    void Initialize() override {
        Open({.window = GameWindowsNames::NoMovesPopupV2,
              .screenName = "no_moves_left",
              .rescue = &JokerRescue,
              .callingSource = Services::Revive::ReviveBoxCallingSource::NoMovesPopup});
    }
    void ShowOffer(bool isSoftCurrencyActive, int32_t cost) override { View().SetJokerState(isSoftCurrencyActive, cost); }
    void TrackGivingUp() override { m_analytics.SendScreenActionEvent(Gameplay, "no_moves_left", TryAgain); }
    Task<> OnTryAgainPressed() override { return GiveUpAsync(AreYouSureCallingSource::NoMoves); }
};

}
