#pragma once

#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// Invites the player to cross the river of lava.
class ILavaQuestAnnouncementService {
public:
    virtual ~ILavaQuestAnnouncementService() = default;
    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // True if the player has joined, and is on the way to the river.
    virtual Engine::Task<bool> TryShowAnnouncementPopupAsync(std::string placement) = 0;
};

}
