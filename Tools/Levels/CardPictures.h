#pragma once

#include "Engine/Assets/AtlasFile.h"
#include "Tools/Art/Picture.h"
#include "Tools/Levels/LevelText.h"

#include <filesystem>
#include <map>
#include <mutex>
#include <set>

namespace Tools::Levels {

// Makes the pictures for the picture cards of levels. Each card has two pictures: "<card id>(L)" for the open card, and
// "<card id>(S)" for its upper edge when another card covers the rest. An emoji that is cut in two has three cards: one
// for the whole emoji, and one for each half.
class CardPictures {
public:
    explicit CardPictures(std::filesystem::path emojiFolder) : m_emojiFolder(std::move(emojiFolder)) {}

    // Draw and SourceFilesOf throw std::runtime_error if there is no picture for one of the emoji.
    Engine::Assets::AtlasFile Draw(const LevelText& level) const;
    std::set<std::filesystem::path> SourceFilesOf(const LevelText& level) const;

private:
    Art::Picture Read(const std::string& emoji, int size) const;
    std::filesystem::path Find(const std::string& emoji) const;

    std::filesystem::path m_emojiFolder;
    // Many levels use the same emoji. Each is read only once.
    mutable std::map<std::pair<std::string, int>, Art::Picture> m_read;
    mutable std::mutex m_reading;
};

}
