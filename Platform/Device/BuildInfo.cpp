#include "Platform/Device/BuildInfo.h"

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"

namespace Platform {

RECORD_MEMBERS(BuildInfo, "Platform.BuildInfo", buildNumber)

std::optional<BuildInfo> LoadBuildInfo(const std::filesystem::path& settingsFolder) {
    const auto file = Engine::Files::Read(settingsFolder / "BuildInfo.json");
    return file ? Engine::FromJson<BuildInfo>(*file) : std::nullopt;
}

}
