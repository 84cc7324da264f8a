#include "Engine/Assets/AtlasFile.h"

#include <gtest/gtest.h>

namespace Engine::Assets {

namespace {

Atlas SmallAtlas() {
    Atlas atlas;
    AtlasPage& page = atlas.pages.emplace_back(AtlasPage{8, 4, std::vector<std::byte>(8 * 4 * 4)});
    for (size_t i = 0; i < page.pixels.size(); ++i) page.pixels[i] = std::byte(i * 7);
    atlas.sprites.push_back({.name = "card", .x = 1, .y = 1, .width = 6, .height = 2, .outset = {1, 2, 3, 4},
        .border = {2, 0, 2, 0}, .pivotX = 0.25f, .pivotY = 1, .pixelsPerUnit = 72});
    return atlas;
}

}

TEST(AtlasFile, KeepsPicturesAndPixels) {
    std::string problem;
    auto atlas = ReadAtlas(WriteAtlas(SmallAtlas()), problem);
    ASSERT_TRUE(atlas) << problem;
    EXPECT_EQ(atlas->pages.at(0).pixels, SmallAtlas().pages[0].pixels);
    const AtlasSprite& card = atlas->sprites.at(0);
    EXPECT_EQ(card.name, "card");
    EXPECT_EQ(card.width, 6);
    EXPECT_EQ(card.outset.bottom, 4);
    EXPECT_EQ(card.border.right, 2);
    EXPECT_EQ(card.pivotX, 0.25f);
    EXPECT_EQ(card.pixelsPerUnit, 72);
}

TEST(AtlasFile, RefusesWhatWasCutOrChanged) {
    auto file = WriteAtlas(SmallAtlas());
    for (size_t length = 0; length < file.size(); ++length) {
        std::string problem;
        EXPECT_FALSE(ReadAtlas(std::span(file).first(length), problem)) << length;
        EXPECT_FALSE(problem.empty());
    }
    // Whatever a single byte turns into, the answer is an atlas whose pictures lie on their pages, or none.
    for (size_t i = 0; i < file.size(); ++i) {
        auto changed = file;
        changed[i] ^= std::byte(0xFF);
        std::string problem;
        if (auto atlas = ReadAtlas(changed, problem))
            for (const AtlasSprite& sprite : atlas->sprites)
                EXPECT_LE(sprite.x + sprite.width, atlas->pages.at(sprite.page).width);
    }
    auto outside = SmallAtlas();
    outside.sprites[0].height = 4;
    std::string problem;
    EXPECT_FALSE(ReadAtlas(WriteAtlas(outside), problem));
    EXPECT_EQ(problem, "the picture card lies outside its page");
}

}
