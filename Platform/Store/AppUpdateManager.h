#pragma once

#include <cstdint>
#include <optional>

#include "Engine/Tasks/Task.h"

namespace Platform {

enum class UpdateAvailability : int32_t { Unknown, UpdateNotAvailable, UpdateAvailable, DeveloperTriggeredUpdateInProgress };

struct AppUpdateInfo {
    UpdateAvailability availability = UpdateAvailability::Unknown;
    bool isFlexibleUpdateAllowed = false;  // the player can go on playing during the update
};

// Asks the platform's store for newer versions of the application.
class AppUpdateManager {
public:
    virtual ~AppUpdateManager() = default;
    // Returns nothing if the store does not answer.
    virtual Engine::Task<std::optional<AppUpdateInfo>> GetAppUpdateInfo() = 0;
};

}
