#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tools/Art/AtlasList.h"
#include "Tools/Art/AtlasPacker.h"

#include <fstream>
#include <random>
#include <sstream>

#include <gtest/gtest.h>

namespace Tools::Art {

using Engine::Drawing::Image;

namespace {

Picture Plain(int width, int height, std::uint8_t shade) {
    Picture picture{.image = Image(width, height)};
    std::ranges::fill(picture.image.Pixels(), shade);
    picture.sprite.source = {0, 0, static_cast<float>(width), static_cast<float>(height)};
    picture.sprite.margin = 2;
    return picture;
}

}

TEST(AtlasPacker, EveryPictureIsKeptApartFromItsNeighbours) {
    std::minstd_rand random;
    std::vector<Picture> pictures;
    for (int i = 0; i < 200; ++i) {
        pictures.push_back(Plain(static_cast<int>(random() % 400 + 1), static_cast<int>(random() % 400 + 1),
                                 static_cast<std::uint8_t>(i + 1)));
    }
    const auto atlas = PackAtlas(pictures);
    EXPECT_GT(atlas.pages.size(), 1u);
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const auto& [sprite, page] = atlas.entries[i];
        const Image& image = atlas.pages[page];
        const int left = static_cast<int>(sprite.source.x), right = static_cast<int>(sprite.source.Right()) - 1;
        const int top = static_cast<int>(sprite.source.y), bottom = static_cast<int>(sprite.source.Top()) - 1;
        for (const auto& [x, y] : {std::pair{left, top}, {right, top}, {left, bottom}, {right, bottom}}) {
            EXPECT_EQ(*image.At(x, y), i + 1);
        }
        for (int gap = 1; gap <= 4; ++gap) {
            EXPECT_EQ(*image.At(left - gap, top - gap), 0);
            EXPECT_EQ(*image.At(right + gap, bottom + gap), 0);
        }
    }
    EXPECT_EQ(PackAtlas(pictures).Write(), atlas.Write());
}

TEST(AtlasPacker, IdenticalPicturesShareOnePlace) {
    const Picture pictures[] = {Plain(20, 20, 7), Plain(20, 20, 8), Plain(20, 20, 7)};
    const auto atlas = PackAtlas(pictures);
    EXPECT_EQ(atlas.entries[0].sprite.source, atlas.entries[2].sprite.source);
    EXPECT_NE(atlas.entries[0].sprite.source, atlas.entries[1].sprite.source);
}

TEST(Picture, TrimmingAndShadowsDoNotChangeAPicturesLayoutSize) {
    Picture picture = Plain(40, 40, 0);
    for (int y = 10; y < 30; ++y) std::memset(picture.image.At(5, y), 255, 20 * 4);
    const auto size = picture.sprite.SizeInPixels();
    Trim(picture);
    EXPECT_EQ(picture.image.Width(), 20);
    EXPECT_EQ(picture.sprite.trimmed, (Engine::Insets{.left = 5, .bottom = 10, .right = 15, .top = 10}));
    EXPECT_EQ(picture.sprite.SizeInPixels(), size);
    AddShadow(picture, {.drop = 4, .blur = 4, .strength = 0.5f});
    Trim(picture);
    EXPECT_GT(picture.image.Height(), 24);
    EXPECT_EQ(picture.sprite.SizeInPixels(), size);
}

TEST(AtlasList, ErrorsNameTheLine) {
    const Engine::TemporaryFolder folder;
    const std::pair<const char*, const char*> cases[] = {
        {"# Pictures\nsize 12\ncoin 1fa99\n", "list.txt:3: expected NAME = PICTURE"},
        {"size big\n", "list.txt:1: expected"},
        {"coin = missing\n", "list.txt:1: "},
        {"coin = Board/missing.svg\n", "list.txt:1: "},
    };
    for (const auto& [text, message] : cases) {
        folder.Write("list.txt", text);
        try {
            AtlasList::Read(folder / "list.txt", folder.Path(), folder.Path());
            ADD_FAILURE() << text;
        } catch (const std::exception& error) {
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
        }
    }
}

// Screens find pictures by name alone, so names must be unique across all atlases.
TEST(AtlasList, NoTwoPicturesHaveTheSameName) {
    std::map<std::string, std::string> lists;
    for (const auto& entry : std::filesystem::directory_iterator("Assets/Art/Atlases")) {
        std::ifstream stream(entry.path());
        for (std::string line; std::getline(stream, line);) {
            std::istringstream words(line);
            std::string name, sign;
            if (!(words >> name >> sign) || sign != "=") continue;
            EXPECT_TRUE(lists.emplace(name, entry.path().filename()).second)
                << name << " is in " << lists[name] << " and in " << entry.path().filename();
        }
    }
    EXPECT_FALSE(lists.empty());
}

}
