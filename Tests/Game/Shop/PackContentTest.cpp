#include "Game/Shop/PackContent.h"

#include "Engine/Assets/SpriteStore.h"
#include "Tests/Game/Services/Localization/EnglishTimes.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Shop {
namespace {

struct Row : IShopItemView {
    void SetIcon(const std::string&) override {}
    void SetIconScale(float newScale) override { scale = newScale; }
    void SetText(const std::string& newText) override { text = newText; }
    void PlayBounce(float startDelay) override { delay = startDelay; }
    std::string text;
    float scale = 0;
    float delay = 0;
};

struct WithAssets : Velmora::FrameworkTest {
    Engine::World world{frame};
    Engine::ComponentTypes types;
    Engine::Templates templates{"Assets/Templates", types};
    Engine::Assets::SpriteStore sprites;
    WithAssets() {
        container.Instance(world);
        container.Instance(templates);
        container.Instance(sprites).As<Engine::ISpriteSource>();
    }
};

struct PackContentTest : WithAssets {
    Services::Catalogues::ShopContentItemIconProvider icons{container.Get<Velmora::Assets::AssetsLoaderService>(),
                                                            container.Get<Velmora::Memory::MemoryContextRoot>()};
    Services::Localization::EnglishTimes times;
    SpecialPackViewContentBuilder builder{icons, times};
};

TEST_F(PackContentTest, ARowSaysWhatThereIsAndTheNextOneBouncesAfterIt) {
    const auto content =
        ToRewards({.coins = 500, .boosterWildJoker = 2, .noAds = true, .infiniteLivesDurationSeconds = 7200});
    std::deque<Row> rows;
    builder.BuildExcluding(content, [&]() -> IShopItemView& { return rows.emplace_back(); }, RewardType::Joker);
    ASSERT_EQ(rows.size(), 3u);
    const std::pair<const char*, float> expected[] = {{"x500", 1.8f}, {"No Ads", 2.4f}, {"02h", 2.7f}};
    for (size_t i = 0; i < rows.size(); ++i) {
        EXPECT_EQ(rows[i].text, expected[i].first);
        EXPECT_FLOAT_EQ(rows[i].delay, expected[i].second);
        EXPECT_EQ(rows[i].scale, 1);
    }
}

}
}
