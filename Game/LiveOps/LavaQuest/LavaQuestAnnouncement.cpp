#include "Game/LiveOps/LavaQuest/LavaQuestAnnouncement.h"

#include "Game/LiveOps/LavaQuest/LavaQuestLauncher.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"

namespace Game::LiveOps::LavaQuest {

using namespace Services::Windows;
using enum LavaQuestEventState;

Task<bool> LavaQuestAnnouncementPopupController::InviteAsync(std::string placement, bool closeButtonVisible) {
    auto& quest = Get<LavaQuestService>();
    const float secondsLeft = std::chrono::duration<float>(quest.TimeLeft()).count();
    co_await ShowPopupAsync(GameWindowsNames::LavaQuestStartPopup,
                            LavaQuestStartPopupPayload{.placement = std::move(placement),
                                                       .closeButtonVisible = closeButtonVisible,
                                                       .maxSteps = quest.CurrentEventMaxSteps(),
                                                       .eventEndSecondsLeft = secondsLeft});
    if (quest.EventState() != RunActive) co_return false;
    Get<LavaQuestLauncher>().Launch("lava_quest_start");
    co_return true;
}

LavaQuestAnnouncementService::LavaQuestAnnouncementService(Engine::Container& services)
    : FeaturePart(services), m_subscriptions(m_quest.CooldownEnded.Subscribe([this] { m_mayTryAgain = true; })) {}

Task<bool> LavaQuestAnnouncementService::CanShowPopupAsync(bool isWidget) {
    if (isWidget || !co_await m_quest.EnsureLiveOpsEnabledAsync()) co_return false;
    // The popup shows the remaining time, so the current time must be known.
    if (m_quest.EventState() != WaitingForRunJoin || !m_quest.Now()) co_return false;
    co_return !m_quest.IsTutorialPassed() || m_mayTryAgain || !m_quest.WasAnnouncementShownToday();
}

Task<bool> LavaQuestAnnouncementService::TryShowAnnouncementPopupAsync(std::string placement) {
    if (!co_await CanShowPopupAsync(false)) co_return false;
    m_mayTryAgain = false;
    m_quest.MarkAnnouncementPopupShown();
    co_return co_await Get<LavaQuestAnnouncementPopupController>().InviteAsync(std::move(placement),
                                                                               m_quest.IsTutorialPassed());
}

}
