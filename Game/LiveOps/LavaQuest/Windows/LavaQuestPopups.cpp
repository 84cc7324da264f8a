#include "Game/LiveOps/LavaQuest/Windows/LavaQuestPopups.h"

#include "Game/LiveOps/Events/PrizeText.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"

namespace Game::LiveOps::LavaQuest {

void LavaQuestStartPopupView::SetDescription(int32_t steps, const std::string& prize) {
    m_description->SetTextByKey("LavaQuest/LavaQuestPopupStartDescription", {std::to_string(steps)});
    m_prize->SetTextByKey("LavaQuest/ToShare", {prize});
    m_box->SetActive(!prize.empty());
}

void LavaQuestStartPopupPresenter::Initialize() {
    auto& analytics = Get<LavaQuestAnalytics>();
    On(View().ClosePressed, [this, &analytics] {
        analytics.SendCloseButtonClickEvent(Payload().placement);
        return LeaveAsync();
    });
    On(View().StartPressed, [this, &analytics] {
        analytics.SendStartButtonClickEvent(Payload().placement);
        m_quest.JoinRun();
        return LeaveAsync();
    });
    View().SetCloseButtonVisible(Payload().closeButtonVisible);
    View().SetDescription(Payload().maxSteps, GetPrizeText(Services(), m_quest.GetRewards()));
    View().SetTimerFormatter(Get<ITimerFormatter>());
    View().SetTime(std::chrono::duration_cast<Ticks>(std::chrono::duration<float>(Payload().eventEndSecondsLeft)));
    analytics.SendStartPopupShowEvent(Payload().placement);
    On(m_quest.Ticked, [this] {
        View().SetTime(m_quest.TimeLeft());
        if (m_quest.TimeLeft() <= Ticks()) Payload().awaiter.SetValue();
    });
    if (Payload().eventEndSecondsLeft <= 0) Payload().awaiter.SetValue();
}

Task<> LavaQuestStartPopupPresenter::LeaveAsync() {
    co_await View().PlayCloseAnimation();
    if (!Payload().awaiter) co_return co_await CloseAsync();  // without an awaiter, no caller closes the popup
    Payload().awaiter.SetValue();
}

void LavaQuestCooldownPopupPresenter::Initialize() {
    On(View().ClosePressed, [this] { return LeaveAsync(); });
    On(View().OkPressed, [this] { return LeaveAsync(); });
    View().SetTimerFormatter(Get<ITimerFormatter>());
    View().SetTime(m_quest.CooldownLeft());
    On(m_quest.Ticked, [this]() -> Task<> {
        View().SetTime(m_quest.CooldownLeft());
        if (!m_quest.IsOnCooldown()) co_await CloseAsync();
    });
}

Task<> LavaQuestCooldownPopupPresenter::LeaveAsync() {
    co_await View().PlayCloseAnimation();
    co_await CloseAsync();
}

void LavaQuestTutorialPopupView::SetTutorialTexts(int32_t participants, int32_t steps) {
    m_first->SetTextByKey("LavaQuest/TutorialPhases1", {std::to_string(participants)});
    m_second->SetTextByKey("LavaQuest/TutorialPhases2", {std::to_string(steps)});
}

void LavaQuestTutorialPopupPresenter::Initialize() {
    const auto& quest = Get<LavaQuestService>();
    On(View().ScreenTapped, [this] { return CloseAsync(); });
    View().SetTutorialTexts(quest.TotalBotsCount() + 1, quest.CurrentEventMaxSteps());
}

}
