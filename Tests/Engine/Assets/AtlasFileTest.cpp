#include "Engine/Assets/AtlasFile.h"

#include <gtest/gtest.h>

namespace Engine::Assets {

namespace {

AtlasFile SmallAtlas() {
    AtlasFile atlas;
    auto pixels = atlas.pages.emplace_back(8, 4).Pixels();
    for (std::size_t i = 0; i < pixels.size(); ++i) pixels[i] = static_cast<std::uint8_t>(i * 7);
    Drawing::Sprite card{.name = "card",
                         .source = {1, 1, 6, 2},
                         .trimmed = {-1, -4, -3, -2},
                         .margin = 1,
                         .pivot = {0.25f, 1},
                         .border = {2, 0, 2, 0},
                         .pixelsPerUnit = 72};
    atlas.entries.push_back({card, 0});
    return atlas;
}

}

TEST(AtlasFile, WrittenSpritesAndPixelsCanBeReadBack) {
    std::string problem;
    const auto atlas = AtlasFile::Read(SmallAtlas().Write(), problem);
    ASSERT_TRUE(atlas) << problem;
    EXPECT_TRUE(std::ranges::equal(atlas->pages.at(0).Pixels(), SmallAtlas().pages[0].Pixels()));
    const Drawing::Sprite &card = atlas->entries.at(0).sprite, expected = SmallAtlas().entries[0].sprite;
    EXPECT_EQ(card.name, "card");
    EXPECT_EQ(card.source, expected.source);
    EXPECT_EQ(card.trimmed, expected.trimmed);
    EXPECT_EQ(card.margin, 1);
    EXPECT_EQ(card.pivot, expected.pivot);
    EXPECT_EQ(card.border, expected.border);
    EXPECT_EQ(card.pixelsPerUnit, 72);
}

TEST(AtlasFile, TruncatedFilesAndSpritesOutsideTheirPageAreRejected) {
    const auto file = SmallAtlas().Write();
    for (std::size_t length = 0; length < file.size(); ++length) {
        std::string problem;
        EXPECT_FALSE(AtlasFile::Read(std::span(file).first(length), problem)) << length;
        EXPECT_FALSE(problem.empty());
    }
    for (std::size_t i = 0; i < file.size(); ++i) {
        auto changed = file;
        changed[i] ^= std::byte(0xFF);
        std::string problem;
        if (const auto atlas = AtlasFile::Read(changed, problem)) {
            const auto& [sprite, page] = atlas->entries.at(0);
            EXPECT_LE(sprite.source.Right(), static_cast<float>(atlas->pages.at(page).Width())) << i;
        }
    }
    auto outside = SmallAtlas();
    outside.entries[0].sprite.source.height = 4;
    std::string problem;
    EXPECT_FALSE(AtlasFile::Read(outside.Write(), problem));
    EXPECT_EQ(problem, "the picture 'card' has an invalid page, area or pixelsPerUnit");
}

}
