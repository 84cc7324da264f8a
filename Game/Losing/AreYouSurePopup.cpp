#include "Game/Losing/AreYouSurePopup.h"

#include "Engine/Json/JsonWriter.h"
#include "Game/Board/Events/ICascadeEventStatus.h"

namespace Game::Losing {

void AreYouSureGeneralPopupView::ShowLosses(std::vector<AreYouSureProgressLossData> losses) {
    static constexpr std::string_view Templates[] = {"Losing/WinStreakLoss", "Losing/CascadeLoss", "Losing/LavaQuestLoss"};
    constexpr size_t MaxRewardCountPerRow = 3;
    constexpr float SmallScale = 0.85f;
    constexpr float SecondRowHeight = 200;
    const size_t count = losses.size();
    const bool isBig = count <= MaxRewardCountPerRow;
    // The win streak is the most important of the three losses, so it moves from the first place to the middle.
    if (count == MaxRewardCountPerRow) std::swap(losses[0], losses[1]);

    const size_t inFirstRow = isBig ? count : (count + 1) / 2;
    if (!isBig) {
        m_secondRow->SetActive(true);
        m_scene->size.y += SecondRowHeight;
        m_question->SetScale(SmallScale);
    }
    for (size_t i = 0; i < count; ++i) {
        Object& row = i < inFirstRow ? *m_firstRow : *m_secondRow;
        auto& element = Add<AreYouSureProgressLooseElement>(row, Templates[static_cast<size_t>(losses[i].progressType)]);
        element.Initialize(losses[i].progressDescription, isBig ? 1 : SmallScale, i);
        if (!losses[i].chest.empty()) element.Owner().Find("Icon/**/Box")->Get<Image>()->SetSprite(losses[i].chest);
    }
}

void AreYouSurePopupGeneralPresenter::Initialize() {
    View().ShowLosses(Payload().progressLooseList);
    if (Payload().progressLooseList.empty() && CanShowLivesProgressLoose()) {
        m_isLivesProgressShown = true;
        View().SwitchViewToLivesProgress();
    }
    FollowMovesOffer();
    Open({.window = GameWindowsNames::AreYouSureGeneralPopup,
          .screenName = "are_you_sure",
          .rescue = RescueFor(),
          .callingSource = Services::Revive::ToReviveBoxCallingSource(From()),
          .source = Services::Levels::TriggerSource::WinStreakAreYouSure,
          .cardsLeft = Payload().cardsLeft,
          .footerPlacement = "in_game",
          .missingAd = &JokerRescue,
          .showBannerOnRelease = true});
}

Task<> AreYouSurePopupGeneralPresenter::OnTryAgainPressed() {
    if (CanShowLivesProgressLoose()) {
        m_isLivesProgressShown = true;
        View().TriggerTokensToLivesAnimation();
        // A double tap must not give up the level before the player has seen the warning.
        co_return co_await Get<Velmora::Input::BlockableInput>().BlockWhileAppearing();
    }
    CancelAd();
    TrackGivingUp();
    co_await RestartAsync("no_moves_left", RestartAdPlacement(), Services::Levels::TriggerSource::LevelFailedPopup);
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
