#include "Tools/Levels/ContentWriter.h"

#include "Engine/Assets/BundleFile.h"
#include "Engine/Crypto/Hash.h"
#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Content/Levels/ContentRecords.h"
#include "Game/Services/Content/Levels/LevelFile.h"
#include "Tools/Levels/AllCores.h"

#include <algorithm>
#include <cctype>
#include <mutex>
#include <set>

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
std::string_view AsText(const std::vector<std::byte>& bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// Levels are hashed before their encryption, because encrypted text differs in every build.
std::string HashOf(const std::string& text, const Engine::Assets::AtlasFile& pictures) {
    std::string content = text;
    for (const auto& page : pictures.pages) content += AsText(page.Pixels());
    return Sha256(content);
}

// Makes an atlas that contains only one picture of `atlas`, with a few empty pixels around it.
Engine::Assets::AtlasFile CutOut(const Engine::Assets::AtlasFile& atlas, Engine::Assets::AtlasEntry entry) {
    constexpr int space = 4;
    const Engine::Drawing::Image& page = atlas.pages[entry.page];
    Engine::Rect& source = entry.sprite.source;
    const int left = static_cast<int>(source.x) - space, top = static_cast<int>(source.y) - space;
    Engine::Drawing::Image image(std::min(static_cast<int>(source.width) + 2 * space, page.Width() - left),
                                 std::min(static_cast<int>(source.height) + 2 * space, page.Height() - top));
    for (int y = 0; y < image.Height(); ++y) {
        std::copy_n(page.At(left, top + y), 4 * static_cast<size_t>(image.Width()), image.At(0, y));
    }
    source.x = source.y = space;
    entry.page = 0;
    return {.pages = {std::move(image)}, .entries = {std::move(entry)}};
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
    std::set<std::string> written;  // names of pictures
    std::mutex writing;
    OnAllCores(levels.size(), [&](size_t i) {
        const auto& [dealt, pictures] = levels[i];
        const std::string json = ToJson(dealt.level);
        const std::vector<std::byte> bundle =
            BundleFile{.texts = {{"level", guard.EncryptJsonToBase64(json)}}, .pictures = pictures}.Write();
        manifest.files[i] = {map.levels[i].id + ".assetbundle", HashOf(json, pictures)};
        Write(served / manifest.files[i].filename, AsText(bundle));

        // In the application, each picture has its own file, because many levels use the same pictures. The bundle of a
        // level only lists the names of these files.
        std::string names;
        for (const auto& entry : pictures.entries) {
            const Engine::Assets::AtlasFile picture = CutOut(pictures, entry);
            const std::string name = HashOf(entry.sprite.name, picture).substr(0, 20);
            names += name + "\n";
            const auto file = folders.shipped / SharedPicturesFolder / (name + ".atlas");
            std::unique_lock lock(writing);
            const bool isNew = written.insert(name).second && !std::filesystem::exists(file);
            lock.unlock();
            if (isNew) Write(file, AsText(picture.Write()));
        }
        const BundleFile own{.texts = {{"level", guard.EncryptJsonToBase64(json)}, {"pictures", names}}, .pictures = {}};
        Write(shipped / manifest.files[i].filename, AsText(own.Write()));
    });

    // For the server, the map and the manifests are not encrypted. The game encrypts them after the download.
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
