#pragma once

#include "Engine/Records/Record.h"

namespace Game::Services::CloudSave {

// The summary that the backend stores beside the progress.
struct CloudMergeState {
    int32_t level = 0;  // counted from 0
    int32_t coins = 0;
    std::string clientVersion;
    std::string saveId;  // identifies the device that wrote the save
    std::string uploadId;
    RECORD(CloudMergeState);
};

// The details that a popup shows about a save in the cloud.
struct AccountSaveDetails {
    int32_t level = 0;  // counted from 1
    int32_t coins = 0;
    std::optional<double> timeSinceSave;  // seconds
};

}
