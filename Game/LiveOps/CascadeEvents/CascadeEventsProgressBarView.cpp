#include "Game/LiveOps/CascadeEvents/CascadeEventsProgressBarView.h"

#include "Game/LiveOps/CascadeEvents/CascadeEventTimerText.h"
#include "Game/Services/Content/Catalogues/RewardAmountText.h"

namespace Game::LiveOps::CascadeEvents {

using namespace Services::Ui;

// Must match `CascadeBar` in MainWindow.xml.
static constexpr float FullWidth = 600;

void CascadeEventsProgressBarView::DisableAllViews() {
    for (const auto* part : {&m_open, &m_closed, &m_done, &m_crownLight}) (*part)->SetActive(false);
    m_time->Owner().SetActive(false);
    m_prize->Owner().SetActive(false);
    OpenPopup.Block();
}

void CascadeEventsProgressBarView::SetBarViewToActiveState() {
    DisableAllViews();
    m_open->SetActive(true);
    m_time->Owner().SetActive(true);
    m_prize->Owner().SetActive(true);
    OpenPopup.Unblock();
}

void CascadeEventsProgressBarView::SetBarViewToInActiveState(bool shouldHaveText) {
    DisableAllViews();
    m_closed->SetActive(true);
    m_closedText->Owner().SetActive(shouldHaveText);
}

void CascadeEventsProgressBarView::SetBarViewToCompletedEventState(bool hasActiveTimer) {
    DisableAllViews();
    m_done->SetActive(true);
    m_time->Owner().SetActive(hasActiveTimer);
}

void CascadeEventsProgressBarView::SetTime(float seconds) { ShowTimeLeft(*m_time, seconds); }

void CascadeEventsProgressBarView::SetCurrentProgress(int32_t current, int32_t total) {
    m_progress->SetText(std::to_string(current) + "/" + std::to_string(total));
    m_fill->size.x = total > 0 ? FullWidth * static_cast<float>(current) / static_cast<float>(total) : 0;
}

void CascadeEventsProgressBarView::SetStagePrize(const CascadeEventRewardData& reward,
                                                 const Services::Localization::ITimerFormatter& formatter) {
    m_prize->Owner().SetActive(true);
    m_prizeLight->SetActive(reward.isLastReward);
    m_prizeIcon->SetSprite(reward.rewardSprite);
    m_prizeAmount->SetTextOrKey(
        Services::Catalogues::GetRewardAmountText({reward.rewardType, reward.rewardAmount}, formatter));
}

void CascadeEventsProgressBarView::TriggerBarAnimation(CascadeEventBarAnimationTrigger trigger) {
    using enum CascadeEventBarAnimationTrigger;
    if (trigger == Unlock) m_animator->Play("unlock");
    if (trigger == Show) m_animator->Play("show");
    if (trigger == Hide) m_animator->Play("hide");
    if (trigger == Completed) {
        SetBarViewToCompletedEventState(true);
        m_animator->Play("complete");
    }
}

Task<> CascadeEventsProgressBarView::TriggerPrizeGetAnimation() { co_await m_prize->PlayToEnd("leave"); }

CascadeEventMenuBarAnimationSettings CascadeEventsProgressBarView::BarFillAnimationSettings() const {
    return {.barRect = m_fill.Get(),
            .progressText = m_progress.Get(),
            .barFillFx = m_shine.Get(),
            .barFillDuration = 0.24f,
            .barResetFillDuration = 0.1f,
            .maxProgressBarWidth = FullWidth};
}

CascadeEventMenuRewardsAnimationSettings CascadeEventsProgressBarView::TokenAnimationSettings() const {
    return {.startPosition = m_source.Get(),
            .targetPosition = m_crown.Get(),
            .rewardTemplate = "LiveOps/CascadeEvents/Token",
            .parent = m_flights.Get(),
            .scatterRadius = 190,
            .scatterDuration = 0.16f,
            .minRewardRandomRange = 7,
            .maxRewardRandomRange = 11,
            .spawnDelay = 0.015f,
            .flyDuration = 0.38f,
            .flyDelay = 0.03f};
}

CascadeEventMenuRewardsAnimationSettings CascadeEventsProgressBarView::PrizeAnimationSettings(Object* target) const {
    auto settings = TokenAnimationSettings();
    settings.startPosition = m_prizeIcon->Owner().Get<Engine::Area>();
    settings.targetPosition = target ? target->Get<Engine::Area>() : nullptr;
    settings.scatterRadius = 110;
    settings.scatterDuration = 0.1f;
    settings.flyDuration = 0.32f;
    return settings;
}

}
