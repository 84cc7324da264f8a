#include "Game/Gallery/LocalBundle.h"

#include <stdexcept>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Files/Files.h"

namespace Game::Gallery {

LocalBundle::LocalBundle(Engine::Application& application, const std::string& name,
                         const Velmora::FeatureAssets::AssetAddress& variant) {
    for (const auto& entry : std::filesystem::directory_iterator("build/default/server/quillbrook/v2")) {
        if (!entry.path().filename().string().starts_with(name + ".")) continue;
        const std::string bytes = Engine::Files::Read(entry.path()).value();
        std::string problem;
        auto bundle = Engine::Assets::BundleFile::Read(std::as_bytes(std::span(bytes)), problem).value();
        parts.push_back(application.sprites.AddTemporarily(std::move(bundle.pictures)));
        for (const auto& [file, text] : bundle.texts) {
            if (file == "catalog.json") {
                catalog = text;
            } else {
                const std::string field = std::filesystem::path(file).stem();
                parts.push_back(application.templates.AddTemporarily(variant.ToAsset(field).ToString(), text));
            }
        }
        return;
    }
    throw std::runtime_error("there is no bundle " + name);
}

}
