#pragma once

#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// A gift for every day on which the player comes.
class IDailyRewardsService {
public:
    virtual ~IDailyRewardsService() = default;
    virtual bool CanShowPopup(std::string_view placement) = 0;
    // Ends when the popup has gone.
    virtual Engine::Task<> TryShowDailyRewardsPopupAsync(std::string placement) = 0;
    // The player has come home and seen everything that was new.
    virtual void MarkMainEntryProcessed() {}
};

}
