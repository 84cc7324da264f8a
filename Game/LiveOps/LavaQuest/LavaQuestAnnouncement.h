#pragma once

#include "Game/LiveOps/FeaturePopupController.h"
#include "Game/LiveOps/LavaQuest/LavaQuestService.h"
#include "Game/Services/Interface/LiveOps/ILavaQuestAnnouncementService.h"

namespace Game::LiveOps::LavaQuest {

// Opens the popup that invites the player to join a run.
class LavaQuestAnnouncementPopupController : public FeaturePopupController {
public:
    explicit LavaQuestAnnouncementPopupController(Engine::Container& services)
        : FeaturePopupController(services, "Lava Quest announcement") {}

    // True if the player has joined. The lake opens then.
    Task<bool> InviteAsync(std::string placement, bool closeButtonVisible);
};

// Invites at home by itself: once a day, and again when the player may try again. Whoever has never been there is asked each time,
// and without a way to say no.
class LavaQuestAnnouncementService : public Services::LiveOps::ILavaQuestAnnouncementService, FeaturePart {
public:
    explicit LavaQuestAnnouncementService(Engine::Container& services);

    Task<bool> CanShowPopupAsync(bool isWidget) override;
    Task<bool> TryShowAnnouncementPopupAsync(std::string placement) override;

private:
    LavaQuestService& m_quest = Get();
    bool m_mayTryAgain = false;
    Engine::Subscription m_heard;
};

}
