#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "Engine/Records/Record.h"

namespace Platform {

// What the build says of itself.
struct BuildInfo {
    int32_t buildNumber = 0;
    RECORD(BuildInfo);
};

// From the file "BuildInfo.json" of a folder, or none if the build has no such file.
std::optional<BuildInfo> LoadBuildInfo(const std::filesystem::path& settingsFolder);

// What source it was made from.
struct BuildBranchInfo {
    std::string branchName;
    std::string commitHash;
    RECORD(BuildBranchInfo);
};

// The same from "BuildBranchInfo.json", which the build writes.
std::optional<BuildBranchInfo> LoadBuildBranchInfo(const std::filesystem::path& assetsFolder);

}
