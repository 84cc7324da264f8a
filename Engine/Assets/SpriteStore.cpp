#include "Engine/Assets/SpriteStore.h"

#include <fstream>
#include <stdexcept>

#include "Engine/Assets/AtlasFile.h"

namespace Engine::Assets {

void SpriteStore::Open(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary | std::ios::ate);
    if (!stream) throw std::runtime_error(file.string() + " cannot be opened");
    std::vector<std::byte> bytes(static_cast<size_t>(stream.tellg()));
    stream.seekg(0);
    stream.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));

    std::string problem;
    auto atlas = AtlasFile::Read(bytes, problem);
    if (!atlas) throw std::runtime_error(file.string() + ": " + problem);
    Add(*std::move(atlas));
}

void SpriteStore::Add(AtlasFile atlas) {
    const size_t firstPage = m_pages.size();
    for (auto& page : atlas.pages) m_pages.push_back(std::make_unique<Drawing::Texture>(std::move(page)));
    for (auto& entry : atlas.entries) {
        entry.sprite.texture = m_pages[firstPage + entry.page].get();
        const std::string name = entry.sprite.name;
        m_sprites.insert_or_assign(name, std::move(entry.sprite));
    }
}

void SpriteStore::OpenAll(const std::filesystem::path& folder) {
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".atlas") Open(entry.path());
    }
}

const Drawing::Sprite* SpriteStore::FindSprite(std::string_view name) const {
    const auto found = m_sprites.find(name);
    if (found != m_sprites.end()) return &found->second;
    if (m_missing.emplace(name, true).second && onMissing) onMissing(name);
    return nullptr;
}

}
