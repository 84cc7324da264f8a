#pragma once

#include "Game/LiveOps/FeaturePopupController.h"
#include "Game/LiveOps/LavaQuest/LavaQuestService.h"
#include "Game/Services/Interface/LiveOps/ILavaQuestAnnouncementService.h"

namespace Game::LiveOps::LavaQuest {

class LavaQuestAnnouncementPopupController : public FeaturePopupController {
public:
    explicit LavaQuestAnnouncementPopupController(Engine::Container& services)
        : FeaturePopupController(services, "Lava Quest announcement") {}

    // If the player joins a run, opens the board and returns true.
    Task<bool> InviteAsync(std::string placement, bool closeButtonVisible);
};

// Opens the invitation automatically on the main screen: once a day, and also when the player may try again after a
// lost run. Until the player has seen the tutorial, the invitation opens on every visit to the main screen and has no
// close button.
class LavaQuestAnnouncementService : public Services::LiveOps::ILavaQuestAnnouncementService, FeaturePart {
public:
    explicit LavaQuestAnnouncementService(Engine::Container& services);

    Task<bool> CanShowPopupAsync(bool isWidget) override;
    Task<bool> TryShowAnnouncementPopupAsync(std::string placement) override;

private:
    LavaQuestService& m_quest = Get();
    bool m_mayTryAgain = false;
    Engine::Subscription m_subscriptions;
};

}
