#pragma once

#include <cstdint>
#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::Offers {

struct EndlessTreasureAnalyticsContext {
    std::string screenType;
    int32_t timerLeftSeconds = 0;
    int32_t currentStepIndex = 0;
    int32_t stepsTotal = 0;
    std::string currentStepType;
    bool resourceEnabled = false;
    int32_t resourceProgress = 0;
    int32_t currentResourceTarget = 0;
    bool milestoneAvailable = false;
    bool isCompleted = false;
};

// A path of packs, some of them free: each one opens the next.
class IEndlessTreasureService {
public:
    virtual ~IEndlessTreasureService() = default;
    // Begins the offer if its time has come. By itself it shows once; for its button as often as the player likes.
    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup has gone.
    virtual Engine::Task<> TryShowPopupAsync(std::string placement) = 0;
    virtual EndlessTreasureAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
