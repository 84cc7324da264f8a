#include "Engine/Assets/SpriteStore.h"

#include <gtest/gtest.h>

#include "Engine/Assets/AtlasFile.h"

namespace Engine::Assets {

static AtlasFile Pictures(std::initializer_list<const char*> names, float size) {
    AtlasFile atlas;
    atlas.pages.emplace_back(16, 16);
    for (const char* name : names) atlas.entries.push_back({{.name = name, .source = {0, 0, size, size}}, 0});
    return atlas;
}

TEST(SpriteStoreTest, TheNewestTemporarySpriteIsUsedButNeverInsteadOfAPermanentOne) {
    SpriteStore store;
    store.Add(Pictures({"coin"}, 1));
    const auto widthOf = [&](const char* name) {
        const auto* sprite = store.FindSprite(name);
        return sprite ? sprite->source.width : 0;
    };
    std::optional<DisposableAction> beach(store.AddTemporarily(Pictures({"coin", "spade"}, 2)));
    const auto* old = store.FindSprite("spade");
    {
        const auto moon = store.AddTemporarily(Pictures({"coin", "spade"}, 3));
        EXPECT_EQ(widthOf("spade"), 3);
        EXPECT_EQ(old->source.width, 2);  // the new atlas does not invalidate sprites that were found earlier
        beach.reset();
        EXPECT_EQ(widthOf("spade"), 3);
        EXPECT_EQ(widthOf("coin"), 1);
    }
    EXPECT_EQ(widthOf("spade"), 0);
}

}
