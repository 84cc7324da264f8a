#include "Platform/Device/BuildInfo.h"

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"

namespace Platform {

RECORD_MEMBERS(BuildInfo, "Platform.BuildInfo", buildNumber)

RECORD_MEMBERS(BuildBranchInfo, "Platform.BuildBranchInfo", branchName, commitHash)

template <class Info>
static std::optional<Info> Load(const std::filesystem::path& path) {
    const auto file = Engine::Files::Read(path);
    return file ? Engine::FromJson<Info>(*file) : std::nullopt;
}

std::optional<BuildInfo> LoadBuildInfo(const std::filesystem::path& settingsFolder) {
    return Load<BuildInfo>(settingsFolder / "BuildInfo.json");
}

std::optional<BuildBranchInfo> LoadBuildBranchInfo(const std::filesystem::path& assetsFolder) {
    return Load<BuildBranchInfo>(assetsFolder / "BuildBranchInfo.json");
}

}
