#include "Engine/Assets/SpriteStore.h"

#include <fstream>
#include <set>
#include <stdexcept>

#include "Engine/Assets/AtlasFile.h"

namespace Engine::Assets {

void SpriteStore::Open(const std::filesystem::path& file, const ErrorReporter& errors) {
    std::ifstream stream(file, std::ios::binary | std::ios::ate);
    if (!stream) throw std::runtime_error(file.string() + " cannot be opened");
    std::vector<std::byte> bytes(static_cast<size_t>(stream.tellg()));
    stream.seekg(0);
    stream.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));

    std::string problem;
    auto atlas = PackedAtlas::Read(bytes, problem);
    if (!atlas) throw std::runtime_error(file.string() + ": " + problem);
    const size_t firstPage = m_pages.size();
    for (auto& page : atlas->pages) {
        const int width = page.width, height = page.height;
        m_pages.push_back(std::make_unique<Drawing::Texture>(width, height, [page = std::move(page), &errors, file] {
            if (auto image = page.Unpack()) return *std::move(image);
            errors.Report(std::make_exception_ptr(std::runtime_error(file.string() + ": a page is damaged")));
            return Drawing::Image(page.width, page.height);
        }));
    }
    AddSprites(std::move(atlas->entries), firstPage);
}

void SpriteStore::Add(AtlasFile atlas) {
    const size_t firstPage = m_pages.size();
    for (auto& page : atlas.pages) m_pages.push_back(std::make_unique<Drawing::Texture>(std::move(page)));
    AddSprites(std::move(atlas.entries), firstPage);
}

void SpriteStore::AddSprites(std::vector<AtlasEntry> entries, size_t firstPage) {
    for (auto& entry : entries) {
        entry.sprite.texture = m_pages[firstPage + entry.page].get();
        const std::string name = entry.sprite.name;
        m_sprites.insert_or_assign(name, std::move(entry.sprite));
    }
}

DisposableAction SpriteStore::Lend(AtlasFile atlas) {
    std::erase_if(atlas.entries, [this](const auto& entry) { return m_sprites.contains(entry.sprite.name); });
    std::vector<std::string> names;
    for (const auto& entry : atlas.entries) names.push_back(entry.sprite.name);
    const size_t firstPage = m_pages.size();
    Add(std::move(atlas));
    std::set<const Drawing::Texture*> pages;
    for (size_t i = firstPage; i < m_pages.size(); ++i) pages.insert(m_pages[i].get());

    return DisposableAction([this, names = std::move(names), pages = std::move(pages)] {
        for (const std::string& name : names) m_sprites.erase(name);
        std::erase_if(m_pages, [&](const auto& page) { return pages.contains(page.get()); });
    });
}

void SpriteStore::OpenAll(const std::filesystem::path& folder, const ErrorReporter& errors) {
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".atlas") Open(entry.path(), errors);
    }
}

const Drawing::Sprite* SpriteStore::FindSprite(std::string_view name) const {
    const auto found = m_sprites.find(name);
    if (found != m_sprites.end()) return &found->second;
    if (m_missing.emplace(name, true).second && onMissing) onMissing(name);
    return nullptr;
}

}
