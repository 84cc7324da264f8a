#include <algorithm>

#include "Engine/Files/Files.h"
#include "Platform/Backend/Routes.h"

// Routes for the files that features download.
namespace Platform::Backend {

namespace {

struct Asset {
    std::string custom;
    std::string hash;
    std::string key;
    std::string path;
    int64_t sizeBytes = 0;
    int32_t version = 0;
    RECORD(Asset);
};
RECORD_MEMBERS(Asset, "Platform.Backend.Asset", custom, hash, key, path, sizeBytes, version)

struct AssetError {
    std::string key;
    int32_t version = 0;
    std::string code;
    RECORD(AssetError);
};
RECORD_MEMBERS(AssetError, "Platform.Backend.AssetError", key, version, code)

struct AssetList {
    std::string platform;
    std::vector<Asset> assets;
    std::vector<AssetError> errors;
    RECORD(AssetList);
};
RECORD_MEMBERS(AssetList, "Platform.Backend.AssetList", platform, assets, errors)

// Looks up the requested files in a list that the build writes. The files are the same for every platform.
Answer FindAssets(Call& call) {
    const auto request = call.Read<AssetList>();
    const std::string list = Engine::Files::Read(call.world.content / "quillbrook/v2/assets.json").value_or("");
    const auto known = Engine::FromJson<AssetList>(list).value_or(AssetList());
    AssetList found{.platform = request.platform};
    for (const Asset& wanted : request.assets) {
        const auto asset = std::ranges::find_if(
            known.assets, [&](const Asset& each) { return each.key == wanted.key && each.version == wanted.version; });
        if (asset != known.assets.end()) {
            found.assets.push_back(*asset);
        } else {
            found.errors.push_back({wanted.key, wanted.version, "not_found"});
        }
    }
    Answer answer(found);
    if (!found.errors.empty()) answer.status = 207;
    return answer;
}

}

std::span<const Route> AssetRoutes() {
    static constexpr Route Table[] = {
        {"api/assets/v2/get", Access::Player, &FindAssets},
    };
    return Table;
}

}
