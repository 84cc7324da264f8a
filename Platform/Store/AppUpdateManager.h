#pragma once

#include <cstdint>
#include <optional>

#include "Engine/Tasks/Task.h"

namespace Platform {

enum class UpdateAvailability : int32_t { Unknown, UpdateNotAvailable, UpdateAvailable, DeveloperTriggeredUpdateInProgress };

struct AppUpdateInfo {
    UpdateAvailability availability = UpdateAvailability::Unknown;
    bool isFlexibleUpdateAllowed = false;  // one that the player can play on with
};

// What the platform's store says of newer versions of the application.
class AppUpdateManager {
public:
    virtual ~AppUpdateManager() = default;
    // None if it does not answer.
    virtual Engine::Task<std::optional<AppUpdateInfo>> GetAppUpdateInfo() = 0;
};

}
