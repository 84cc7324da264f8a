#pragma once

#include "Engine/Assets/AtlasFile.h"
#include "Tools/Levels/LevelText.h"

#include <filesystem>
#include <set>

namespace Tools::Levels {

// Draws the picture cards of levels. Each picture comes twice, "(L)" for an open card and "(S)" for the strip that a covered
// one shows; one that is cut in two has its halves besides, under the names of their cards.
class CardPictures {
public:
    explicit CardPictures(std::filesystem::path emojiFolder) : m_emojiFolder(std::move(emojiFolder)) {}

    // Throws std::runtime_error for an emoji that there is no picture of.
    Engine::Assets::AtlasFile Draw(const LevelText& level) const;

    // What the pictures of a level are made from.
    std::set<std::filesystem::path> FilesOf(const LevelText& level) const;

private:
    std::filesystem::path Find(const std::string& emoji) const;

    std::filesystem::path m_emojiFolder;
};

}
