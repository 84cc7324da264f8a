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

// A chain of packs, some of them free. Each pack unlocks the next one.
class IEndlessTreasureService {
public:
    virtual ~IEndlessTreasureService() = default;
    // Starts the offer if it is due, and returns whether its popup can open now. After a tap on the offer's button
    // (`isWidget`), the popup can open whenever the offer is active. Otherwise it can open once after each start of the
    // offer.
    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup starts to close.
    virtual Engine::Task<> TryShowPopupAsync(std::string placement) = 0;
    virtual EndlessTreasureAnalyticsContext GetAnalyticsContext() const { return {}; }
};

}
