#pragma once

#include "Engine/Assets/AtlasFile.h"
#include "Tools/Levels/LevelText.h"

#include <filesystem>
#include <set>

namespace Tools::Levels {

// Makes the pictures for the picture cards of levels. Each picture has two sizes: "(L)" for open cards, and "(S)" for the
// strip that is visible of a covered card. A picture that is cut in two also has a picture for each half, with the name
// of its card.
class CardPictures {
public:
    explicit CardPictures(std::filesystem::path emojiFolder) : m_emojiFolder(std::move(emojiFolder)) {}

    // Throws std::runtime_error if there is no picture for one of the emoji.
    Engine::Assets::AtlasFile Draw(const LevelText& level) const;

    // The source files of a level's pictures.
    std::set<std::filesystem::path> FilesOf(const LevelText& level) const;

private:
    std::filesystem::path Find(const std::string& emoji) const;

    std::filesystem::path m_emojiFolder;
};

}
