#pragma once

#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

class ILavaQuestAnnouncementService {
public:
    virtual ~ILavaQuestAnnouncementService() = default;
    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // Returns true if the player has joined. The quest's screen is then already opening.
    virtual Engine::Task<bool> TryShowAnnouncementPopupAsync(std::string placement) = 0;
};

}
