#pragma once

#include <filesystem>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/Events/DisposableAction.h"
#include "Engine/Events/Signal.h"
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
    // The same until the result goes, for pictures that came from elsewhere. They never hide those that are here for good;
    // of several that are lent under one name, the last one counts.
    DisposableAction Lend(AtlasFile atlas);

    const Drawing::Sprite* FindSprite(std::string_view name) const override;

    // Fired when an atlas has come or gone: whoever has made something of sprites makes it anew.
    Signal<> changed;

    // Called with every name that is asked for and not there, once for each.
    std::function<void(std::string_view)> onMissing;

private:
    struct Pictures {
        std::vector<std::unique_ptr<Drawing::Texture>> pages;
        std::map<std::string, Drawing::Sprite, std::less<>> sprites;

        void Add(AtlasFile atlas);
        // The entries of an atlas whose pages begin at `firstPage`.
        void AddSprites(std::vector<AtlasEntry> entries, size_t firstPage);
    };

    Pictures m_own;
    std::list<Pictures> m_lent;  // the last one first
    mutable std::map<std::string, bool, std::less<>> m_missing;
};

}
