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

class SpriteStore : public ISpriteSource {
public:
    // Throws a std::runtime_error that names the file if it cannot be read. Each page is unpacked when it is first
    // used. If the page is damaged, it stays empty and the error is reported to `errors`.
    void Open(const std::filesystem::path& file, const ErrorReporter& errors);
    void OpenAll(const std::filesystem::path& folder, const ErrorReporter& errors);
    void Add(AtlasFile atlas);
    // Adds the sprites of an atlas until the returned object is destroyed. Images that show these sprites must be
    // destroyed before that. The sprites don't replace those from `Open` or `Add` that have the same name.
    DisposableAction AddTemporarily(AtlasFile atlas);

    const Drawing::Sprite* FindSprite(std::string_view name) const override;

    // Fires after an atlas was added or removed. Images don't look up their sprites again.
    Signal<> changed;

    // Called once for each requested name that does not exist.
    std::function<void(std::string_view)> onMissing;

private:
    struct Pictures {
        std::vector<std::unique_ptr<Drawing::Texture>> pages;
        std::map<std::string, Drawing::Sprite, std::less<>> sprites;

        void Add(AtlasFile atlas);
        void AddSprites(std::vector<AtlasEntry> entries, size_t firstPage);
    };

    Pictures m_own;
    std::list<Pictures> m_temporary;  // the latest first
    mutable std::map<std::string, bool, std::less<>> m_missing;
};

}
