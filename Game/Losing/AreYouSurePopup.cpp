#include "Game/Losing/AreYouSurePopup.h"

#include "Engine/Json/JsonWriter.h"
#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Services/Time/InactivityService.h"

namespace Game::Losing {

using Services::Ads::RewardedPlacement;

void AreYouSureGeneralPopupView::ShowLosses(std::vector<AreYouSureProgressLossData> losses) {
    static constexpr std::string_view Templates[] = {"Losing/WinStreakLoss", "Losing/CascadeLoss", "Losing/LavaQuestLoss"};
    constexpr size_t MaxRewardCountPerRow = 3;
    const size_t count = losses.size();
    const bool isBig = count <= MaxRewardCountPerRow;
    // The streak is the dearest, and stands in the middle.
    if (count == MaxRewardCountPerRow) std::swap(losses[0], losses[1]);

    const size_t inFirstRow = isBig ? count : (count + 1) / 2;
    m_secondRow->SetActive(!isBig);
    for (size_t i = 0; i < count; ++i) {
        Object& row = i < inFirstRow ? *m_firstRow : *m_secondRow;
        Add<AreYouSureProgressLooseElement>(row, Templates[static_cast<size_t>(losses[i].progressType)])
            .Initialize(losses[i].progressDescription, isBig ? 1 : 0.85f, i);
    }
}

void AreYouSurePopupGeneralPresenter::Initialize() {
    const AreYouSureCallingSource from = Payload().callingSource;
    View().ShowLosses(Payload().progressLooseList);
    if (Payload().progressLooseList.empty() && CanShowLivesProgressLoose()) {
        m_isLivesProgressShown = true;
        View().SwitchViewToLivesProgress();
    }
    FollowMovesOffer();
    Open({.window = GameWindowsNames::AreYouSureGeneralPopup,
          .screenName = "are_you_sure",
          .rescue = IsFromPause()                              ? nullptr
                    : from == AreYouSureCallingSource::NoMoves ? &AJoker
                                                               : &MoreMoves,
          .callingSource = Services::Revive::ToReviveBoxCallingSource(from),
          .source = Services::Levels::TriggerSource::WinStreakAreYouSure,
          .cardsLeft = Payload().cardsLeft,
          .footerPlacement = "in_game",
          .missingAd = &AJoker,
          .showBannerOnRelease = true});
}

void AreYouSurePopupGeneralPresenter::ShowOffer(bool isSoftCurrencyActive, int32_t cost) {
    const auto& amounts = m_boostersConfig;
    switch (Payload().callingSource) {
        case AreYouSureCallingSource::PauseMenu:
            return View().SetPauseState();
        case AreYouSureCallingSource::NoMoves:
            return View().SetNoMovesJokerState(isSoftCurrencyActive, cost);
        case AreYouSureCallingSource::OutOfMoves:
            return View().SetOutOfMovesState(isSoftCurrencyActive, cost, amounts.amountMovesRevive,
                                             amounts.amountMovesReviveAds);
    }
}

Task<> AreYouSurePopupGeneralPresenter::OnBuyPressed() {
    if (!IsFromPause()) co_return co_await PreLosePresenter::OnBuyPressed();
    m_analytics.SendScreenActionEvent(Gameplay, "are_you_sure", "close");
    Get<Services::Time::InactivityService>().Resume("Pause");
    m_layers.Send(UpdateHoodStateEvent{InvokeSource::GameScreen});
    m_winStreak.SetUserAcceptedLoseStreak(false);
    co_await CloseAsync();
}

// From a pause, the first press shows that a life goes as well.
Task<> AreYouSurePopupGeneralPresenter::OnTryAgainPressed() {
    if (CanShowLivesProgressLoose()) {
        m_isLivesProgressShown = true;
        View().TriggerTokensToLivesAnimation();
        co_return;
    }
    CancelAd();
    TrackGivingUp();
    const auto placement = IsFromPause()                                                 ? RewardedPlacement::settings
                           : Payload().callingSource == AreYouSureCallingSource::NoMoves ? RewardedPlacement::no_moves_left
                                                                                         : RewardedPlacement::out_of_moves;
    co_await RestartAsync("no_moves_left", std::string(Engine::NameOf(placement)),
                          Services::Levels::TriggerSource::LevelFailedPopup);
}

void AreYouSurePopupGeneralPresenter::TrackGivingUp() {
    Engine::JsonWriter json;
    json.StartObject();
    if (const auto* cascade = Services().Try<Board::ICascadeEventStatus>(); cascade && cascade->HasActiveEvent()) {
        json.Name("liveops_id");
        json.Text(cascade->CascadeEventId());
        json.Name("event_crowns_lost");
        json.Int(cascade->GetActiveEventContext().activeLevelProgress);
    }
    json.EndObject();
    m_analytics.SendPopupActionEvent(
        {.placement = Gameplay, .screenName = "are_you_sure", .action = TryAgain, .context = json.Take()});
}

bool AreYouSurePopupGeneralPresenter::CanShowLivesProgressLoose() const {
    return IsFromPause() && !m_isLivesProgressShown && m_lives.IsEnable() && !m_lives.HasInfinityLives();
}

}
