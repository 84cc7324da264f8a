#pragma once

#include <filesystem>
#include <optional>

#include "Engine/Records/Record.h"

namespace Platform {

// What the build says of itself.
struct BuildInfo {
    int32_t buildNumber = 0;
    RECORD(BuildInfo);
};

// From the file "BuildInfo.json" of a folder, or none if the build has no such file.
std::optional<BuildInfo> LoadBuildInfo(const std::filesystem::path& settingsFolder);

}
