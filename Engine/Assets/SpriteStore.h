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
#include "Engine/Tasks/ErrorReporter.h"

namespace Engine::Assets {

struct AtlasEntry;
struct AtlasFile;

// The sprites of every atlas that is open, by their names.
class SpriteStore : public ISpriteSource {
public:
    // Adds the sprites of an atlas file. Throws std::runtime_error, naming the file, if it cannot be read. Its pages are
    // unpacked when they are first seen; one that turns out to be damaged then stays empty, and `errors` hears of it.
    void Open(const std::filesystem::path& file, const ErrorReporter& errors);
    // Adds every atlas of a folder.
    void OpenAll(const std::filesystem::path& folder, const ErrorReporter& errors);
    void Add(AtlasFile atlas);
    // The same until the result goes, for pictures that came from elsewhere. A name that is taken keeps its picture.
    DisposableAction Lend(AtlasFile atlas);

    const Drawing::Sprite* FindSprite(std::string_view name) const override;

    // Called with every name that is asked for and not there, once for each.
    std::function<void(std::string_view)> onMissing;

private:
    // The entries of an atlas whose pages begin at `firstPage`.
    void AddSprites(std::vector<AtlasEntry> entries, size_t firstPage);

    std::vector<std::unique_ptr<Drawing::Texture>> m_pages;
    std::map<std::string, Drawing::Sprite, std::less<>> m_sprites;
    mutable std::map<std::string, bool, std::less<>> m_missing;
};

}
