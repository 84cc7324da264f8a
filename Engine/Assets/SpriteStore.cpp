#include "Engine/Assets/SpriteStore.h"

#include <stdexcept>

#include "Engine/Assets/AtlasFile.h"
#include "Engine/Files/MappedFile.h"

namespace Engine::Assets {

void SpriteStore::Open(const std::filesystem::path& file, const ErrorReporter& errors) {
    const auto bytes = std::make_shared<const Files::MappedFile>(file);
    std::string problem;
    auto atlas = PackedAtlas::Read(bytes->Bytes(), problem);
    if (!atlas) throw std::runtime_error(file.string() + ": " + problem);
    const size_t firstPage = m_own.pages.size();
    for (const PackedAtlas::Page& page : atlas->pages) {
        auto unpack = [page, bytes, file] {
            if (auto image = page.Unpack()) return *std::move(image);
            throw std::runtime_error(file.string() + ": a page is damaged");
        };
        m_own.pages.push_back(std::make_unique<Drawing::Texture>(page.width, page.height, std::move(unpack), errors));
    }
    m_own.AddSprites(std::move(atlas->entries), firstPage);
    changed.Fire();
}

void SpriteStore::Add(AtlasFile atlas) {
    m_own.Add(std::move(atlas));
    changed.Fire();
}

void SpriteStore::Pictures::Add(AtlasFile atlas) {
    const size_t firstPage = pages.size();
    for (auto& page : atlas.pages) pages.push_back(std::make_unique<Drawing::Texture>(std::move(page)));
    AddSprites(std::move(atlas.entries), firstPage);
}

void SpriteStore::Pictures::AddSprites(std::vector<AtlasEntry> entries, size_t firstPage) {
    for (auto& entry : entries) {
        entry.sprite.texture = pages[firstPage + entry.page].get();
        const std::string name = entry.sprite.name;
        sprites.insert_or_assign(name, std::move(entry.sprite));
    }
}

DisposableAction SpriteStore::AddTemporarily(AtlasFile atlas) {
    m_temporary.emplace_front().Add(std::move(atlas));
    changed.Fire();
    return DisposableAction([this, added = m_temporary.begin()] {
        m_temporary.erase(added);
        changed.Fire();
    });
}

void SpriteStore::OpenAll(const std::filesystem::path& folder, const ErrorReporter& errors) {
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".atlas") Open(entry.path(), errors);
    }
}

const Drawing::Sprite* SpriteStore::FindSprite(std::string_view name) const {
    const auto own = m_own.sprites.find(name);
    if (own != m_own.sprites.end()) return &own->second;
    for (const Pictures& pictures : m_temporary) {
        const auto found = pictures.sprites.find(name);
        if (found != pictures.sprites.end()) return &found->second;
    }
    if (m_missing.emplace(name, true).second && onMissing) onMissing(name);
    return nullptr;
}

}
