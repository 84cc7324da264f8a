#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "Engine/Records/Record.h"

namespace Platform {

struct BuildInfo {
    int32_t buildNumber = 0;
    RECORD(BuildInfo);
};

// Reads "BuildInfo.json" in a folder. Returns nothing if the file is missing or invalid.
std::optional<BuildInfo> LoadBuildInfo(const std::filesystem::path& settingsFolder);

// The source code from which the build was made.
struct BuildBranchInfo {
    std::string branchName;
    std::string commitHash;
    RECORD(BuildBranchInfo);
};

// Reads "BuildBranchInfo.json", which the build writes. Returns nothing if the file is missing or invalid.
std::optional<BuildBranchInfo> LoadBuildBranchInfo(const std::filesystem::path& assetsFolder);

}
