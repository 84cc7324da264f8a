#include "Game/LiveOps/LavaQuest/LavaQuestWidget.h"

#include "Game/LiveOps/LavaQuest/LavaQuestAnnouncement.h"
#include "Game/LiveOps/LavaQuest/LavaQuestLauncher.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::LiveOps::LavaQuest {

using enum LavaQuestEventState;

bool LavaQuestWidget::IsShown() const {
    const auto state = m_quest.EventState();
    return state == RunActive || state == WaitingForRewardClaim || (state != NotStarted && m_quest.Now());
}

void LavaQuestWidget::Decorate(FeatureWidgetState& state) const {
    const auto quest = m_quest.EventState();
    if (quest == CooldownBetweenAttempts) {
        state.endsAtUtc = *m_quest.Now() + m_quest.CooldownLeft();
    } else if (quest == TimeExpired) {
        state.endsAtUtc = m_quest.Now();  // shows that the event is over
    }
    state.hasNotification = quest == WaitingForRunJoin;
    state.hasEnrichElements = quest == RunActive;
    state.useAlternativeIcon = quest == CooldownBetweenAttempts || quest == TimeExpired;
    // The button appears anew whenever the state of the quest has changed, for example when the volcano wakes.
    const auto* before = Shown() ? std::any_cast<LavaQuestEventState>(&Shown()->payload) : nullptr;
    state.hasStartAnimation = before && *before != quest;
    state.payload = quest;
}

Task<> LavaQuestWidget::HandleTapAsync() {
    if (!co_await m_quest.EnsureLiveOpsEnabledAsync()) co_return;
    switch (m_quest.EventState()) {
        case WaitingForRunJoin:
            co_await Get<LavaQuestAnnouncementPopupController>().InviteAsync("widget", true);
            co_return;
        case CooldownBetweenAttempts:
            co_await Get<Velmora::Windows::StateWindows>().ShowAsync(
                Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(
                    Services::Windows::GameWindowsNames::LavaQuestCooldownPopup));
            co_return;
        case TimeExpired:
            if (!m_quest.HasPendingAnimationData()) co_return;
            [[fallthrough]];
        case RunActive:
        case WaitingForRewardClaim:
            Get<LavaQuestLauncher>().Launch("lava_quest_icon");
            co_return;
        case NotStarted:
            co_return;
    }
}

}
