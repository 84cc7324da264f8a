#include "Tools/Levels/CardPictures.h"

#include "Engine/Drawing/Utf8.h"
#include "Tools/Art/AtlasPacker.h"

#include <charconv>
#include <cstring>
#include <stdexcept>

namespace Tools::Levels {

using Engine::Drawing::Image;
using Tools::Art::Picture;

namespace {

constexpr float PixelsPerUnit = 72;

struct Size {
    const char* name;
    int pixels;
};
constexpr Size Sizes[] = {{"(L)", 158}, {"(S)", 44}};

// The upper (0) or lower (1) half of a picture.
Picture CutOut(const Picture& whole, int half) {
    Picture part;
    part.image = Image(whole.image.Width(), whole.image.Height() / 2);
    std::memcpy(part.image.Pixels().data(), whole.image.At(0, half * part.image.Height()), part.image.Pixels().size());
    part.sprite = whole.sprite;
    part.sprite.source.height = static_cast<float>(part.image.Height());
    return part;
}

void Add(std::vector<Picture>& pictures, Picture picture, int size, std::string name) {
    AddShadow(picture, Art::EmojiShadow(static_cast<float>(size)));
    picture.sprite.name = std::move(name);
    picture.sprite.pixelsPerUnit = PixelsPerUnit;
    Trim(picture);
    pictures.push_back(std::move(picture));
}

}

Engine::Assets::AtlasFile CardPictures::Draw(const LevelText& level) const {
    std::vector<Picture> pictures;
    for (const CategoryText& category : level.categories) {
        for (const WordText& word : category.words) {
            if (!word.isPicture) continue;
            for (const Size& size : Sizes) {
                const Picture picture = Read(word.text, size.pixels);
                for (int half = 0; half < (word.isCut ? 2 : 0); ++half) {
                    Add(pictures, CutOut(picture, half), size.pixels, word.text + std::to_string(half + 1) + size.name);
                }
                Add(pictures, picture, size.pixels, word.text + size.name);
            }
        }
    }
    return pictures.empty() ? Engine::Assets::AtlasFile() : Art::PackAtlas(pictures);
}

std::set<std::filesystem::path> CardPictures::SourceFilesOf(const LevelText& level) const {
    std::set<std::filesystem::path> files;
    for (const CategoryText& category : level.categories) {
        for (const WordText& word : category.words) {
            if (word.isPicture) files.insert(Find(word.text));
        }
    }
    return files;
}

Picture CardPictures::Read(const std::string& emoji, int size) const {
    std::unique_lock lock(m_reading);
    const auto found = m_read.find({emoji, size});
    if (found != m_read.end()) return found->second;
    lock.unlock();
    Picture picture = Art::ReadWebp(Find(emoji), size);
    lock.lock();
    return m_read.try_emplace({emoji, size}, std::move(picture)).first->second;
}

// Emoji files are named after their code points. Some emoji contain a variation selector, which may be missing in the
// name of the file or in the level's text.
std::filesystem::path CardPictures::Find(const std::string& emoji) const {
    constexpr std::string_view colourMark = "-fe0f";
    std::string name;
    for (std::string_view rest = emoji; !rest.empty();) {
        if (!name.empty()) name += '-';
        char digits[8];
        const auto end = std::to_chars(digits, std::end(digits), uint32_t{Engine::Drawing::NextCharacter(rest)}, 16);
        name.append(digits, end.ptr);
    }
    std::string plain = name;
    for (size_t at; (at = plain.find(colourMark)) != std::string::npos;) plain.erase(at, colourMark.size());
    for (const std::string& candidate : {name, plain, plain + std::string(colourMark)}) {
        const std::filesystem::path file = m_emojiFolder / (candidate + ".webp");
        if (std::filesystem::exists(file)) return file;
    }
    throw std::runtime_error("there is no picture for " + emoji + " (" + name + ")");
}

}
