// pack-bundles BUNDLES ART EMOJI-FOLDER OUTPUT: packs each folder in BUNDLES into a file for the server, and lists
// these files in assets.json. ART and EMOJI-FOLDER contain the pictures that the bundles use. Also writes
// OUTPUT/bundles.d, a dependency file for the build.

#include <algorithm>
#include <cstdio>
#include <set>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Crypto/Hash.h"
#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Modules/AssetService/AssetServiceClient.h"
#include "Tools/Art/AtlasList.h"
#include "Tools/Art/AtlasPacker.h"

namespace {

namespace fs = std::filesystem;
using Velmora::AssetService::AssetMetadata;

struct AssetList {
    std::vector<AssetMetadata> assets;
    RECORD(AssetList);
};
RECORD_MEMBERS(AssetList, "AssetList", assets)

Engine::Assets::BundleFile ReadBundle(const fs::path& folder, const fs::path& art, const fs::path& emojiFolder,
                                      std::set<fs::path>& readFiles) {
    // The file pictures.txt becomes the bundle's atlas, and each other entry becomes a text under
    // its file name. All paths read on the way go into `readFiles`, from which PackBundles writes
    // the dependency file.
    Engine::Assets::BundleFile bundle;
    for (const auto& entry : fs::directory_iterator(folder)) {
        readFiles.insert(entry.path());
        if (entry.path().filename() == "pictures.txt") {
            const auto list = Tools::Art::AtlasList::Read(entry.path(), art, emojiFolder);
            // The pictures lie outside the bundle's folder, so they must be added here; otherwise
            // a changed picture would not lead to a new build.
            readFiles.insert(list.dependencies.begin(), list.dependencies.end());
            bundle.pictures = Tools::Art::PackAtlas(list.pictures);
        } else {
            std::string text = Engine::Files::Read(entry.path()).value();
            if (entry.path().extension() == ".json") text = Engine::WithoutComments(std::move(text));
            bundle.texts[entry.path().filename()] = std::move(text);
        }
    }
    return bundle;
}

void PackBundles(const fs::path& bundles, const fs::path& art, const fs::path& emojiFolder, const fs::path& output) {
    const fs::path served = output / "server/quillbrook/v2";
    // Names of bundles change with their content, so files from an earlier run would otherwise
    // stay beside the new ones.
    fs::remove_all(served);
    // Includes the folders themselves, because adding or removing an entry changes a folder's time
    // but not that of the other files.
    std::set<fs::path> files{bundles};
    AssetList list;
    for (const auto& folder : fs::directory_iterator(bundles)) {
        if (!folder.is_directory()) continue;
        files.insert(folder.path());
        const auto file = ReadBundle(folder, art, emojiFolder, files).Write();
        // Only a view of `file`, which must live until the bytes are hashed and written.
        const std::string_view bytes(reinterpret_cast<const char*>(file.data()), file.size());
        AssetMetadata asset{.hash = Engine::Crypto::Sha256(bytes),
                            .key = folder.path().filename(),
                            .sizeBytes = std::ssize(bytes),
                            .version = 1};
        // The name contains the file's hash, so that a proxy cannot deliver an old version.
        asset.path = asset.key + "." + asset.hash.substr(0, 12) + ".bundle";
        Engine::Files::Write(served / asset.path, bytes);
        list.assets.push_back(std::move(asset));
    }
    // A directory is listed in no particular order. Sorting by key gives the same assets.json for
    // the same bundles.
    std::ranges::sort(list.assets, {}, &AssetMetadata::key);
    Engine::Files::Write(served / "assets.json", Engine::ToJson(list));

    // Writes a Makefile rule: the stamp depends on the listed files, with a backslash at the end
    // of each line that continues. The set has already removed duplicates and sorted the paths.
    std::string needs = (output / "bundles.stamp").string() + ":";
    for (const fs::path& file : files) needs += " \\\n  " + file.string();
    Engine::Files::Write(output / "bundles.d", needs + "\n");
    // Written last: if an exception stops the work earlier, the stamp is not renewed and the build
    // will try again.
    Engine::Files::Write(output / "bundles.stamp", "");
}

}

int main(int count, char** arguments) {
    // The count includes the program's own name. A wrong call returns 2, a failure while packing
    // 1.
    if (count != 5) {
        std::fputs("Usage: pack-bundles BUNDLES ART EMOJI-FOLDER OUTPUT\n", stderr);
        return 2;
    }
    try {
        PackBundles(arguments[1], arguments[2], arguments[3], arguments[4]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
