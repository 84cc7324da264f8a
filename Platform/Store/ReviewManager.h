#pragma once

#include <string>

#include "Engine/Records/Record.h"
#include "Engine/Tasks/Task.h"

namespace Platform {

enum class ReviewErrorCode : int32_t { NoError, ErrorRequestingFlow, ErrorLaunchingFlow, StoreNotFound };
ENUM_NAMES(ReviewErrorCode, NoError, ErrorRequestingFlow, ErrorLaunchingFlow, StoreNotFound)

struct ReviewRequest {
    ReviewErrorCode error = ReviewErrorCode::NoError;
    std::string information;  // to be passed to LaunchReviewFlow
};

// The window of the platform's store in which the player rates the application. The store does not report whether the
// window was shown.
class ReviewManager {
public:
    virtual ~ReviewManager() = default;
    virtual Engine::Task<ReviewRequest> RequestReviewFlow() = 0;
    virtual Engine::Task<ReviewErrorCode> LaunchReviewFlow(std::string information) = 0;
};

}
