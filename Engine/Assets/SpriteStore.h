#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/Events/DisposableAction.h"
#include "Engine/Scene/Scene.h"

namespace Engine::Assets {

struct AtlasFile;

// The sprites of every atlas that is open, by their names.
class SpriteStore : public ISpriteSource {
public:
    // Adds the sprites of an atlas file. Throws std::runtime_error, naming the file, if it cannot be read.
    void Open(const std::filesystem::path& file);
    // Adds every atlas of a folder.
    void OpenAll(const std::filesystem::path& folder);
    void Add(AtlasFile atlas);
    // The same until the result goes, for pictures that came from elsewhere. A name that is taken keeps its picture.
    DisposableAction Lend(AtlasFile atlas);

    const Drawing::Sprite* FindSprite(std::string_view name) const override;

    // Called with every name that is asked for and not there, once for each.
    std::function<void(std::string_view)> onMissing;

private:
    std::vector<std::unique_ptr<Drawing::Texture>> m_pages;
    std::map<std::string, Drawing::Sprite, std::less<>> m_sprites;
    mutable std::map<std::string, bool, std::less<>> m_missing;
};

}
