#include "Tools/Levels/ContentWriter.h"

#include "Engine/Assets/BundleFile.h"
#include "Engine/Crypto/Hash.h"
#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Levels/ContentRecords.h"
#include "Game/Services/Levels/LevelFile.h"
#include "Tools/Levels/AllCores.h"

#include <algorithm>
#include <cctype>

namespace Tools::Levels {

using namespace Game::Services::Levels;
using Engine::ToJson;
using Engine::Assets::BundleFile;
using Engine::Crypto::Sha256;
using Engine::Files::Write;
using Game::Core::Levels::Level;

namespace {

std::string_view AsText(std::span<const std::uint8_t> bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// Sealed text is another one at every build, so what counts is the level itself.
std::string HashOf(const std::string& level, const Engine::Assets::AtlasFile& pictures) {
    std::string content = level;
    for (const auto& page : pictures.pages) content += AsText(page.Pixels());
    return Sha256(content);
}

LevelMapElement ToMapElement(const Level& level) {
    LevelMapElement element{.id = std::to_string(level.levelId),
                            .type = std::to_string(static_cast<int>(level.difficulty)),
                            .accuracy = level.accuracy,
                            .lockerPattern = level.lockerPattern};
    if (level.lockersLevelSeed > 0) element.lockerSeeds = {level.lockersLevelSeed};
    return element;
}

}

void WriteContent(const ContentFolders& folders, const std::string& language, const std::vector<FinishedLevel>& levels,
                  const Engine::Crypto::JsonAesCbcHmacCrypto& guard) {
    std::string folder = language;
    std::ranges::transform(folder, folder.begin(), [](unsigned char letter) { return std::toupper(letter); });
    const std::filesystem::path shipped = folders.shipped / folder, served = folders.served / folder;
    std::filesystem::remove_all(shipped);
    std::filesystem::remove_all(served);

    LevelMapData map;
    FilesManifest manifest;
    for (const FinishedLevel& level : levels) map.levels.push_back(ToMapElement(level.dealt.level));
    manifest.files.resize(levels.size());
    OnAllCores(levels.size(), [&](size_t i) {
        const auto& [dealt, pictures] = levels[i];
        const std::string json = ToJson(dealt.level);
        const std::vector<std::byte> bundle =
            BundleFile{.texts = {{"level", guard.EncryptJsonToBase64(json)}}, .pictures = pictures}.Write();
        const std::string_view bytes(reinterpret_cast<const char*>(bundle.data()), bundle.size());
        manifest.files[i] = {map.levels[i].id + ".assetbundle", HashOf(json, pictures)};
        Write(shipped / manifest.files[i].filename, bytes);
        Write(served / manifest.files[i].filename, bytes);
    });

    // The server's files are plain; the game seals them when they arrive.
    const std::string mapJson = ToJson(map);
    FilesManifest servedManifest = manifest;
    servedManifest.files.push_back({"BasicLevelMap.json", Sha256(mapJson)});
    const std::string servedJson = ToJson(servedManifest);
    Write(served / "BasicLevelMap.json", mapJson);
    Write(served / "FilesManifest.json", servedJson);
    Write(served / "FilesManifestHash.json", ToJson(FilesManifestHash{Sha256(servedJson)}));

    manifest.files.push_back({"IncludedBasicLevelMap.json", Sha256(mapJson)});
    Write(shipped / "IncludedBasicLevelMap.json", guard.EncryptJsonToBase64(mapJson));
    Write(shipped / "FilesManifest.json", guard.EncryptJsonToBase64(ToJson(manifest)));
}

}
