#include "Game/Shop/PackContent.h"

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

struct Hours : Services::Localization::ITimerFormatter {
    std::string FormatTime(float seconds, bool) const override { return std::to_string(int(seconds) / 3600) + "h"; }
};

struct PackContentTest : Velmora::FrameworkTest {
    Services::Catalogues::ShopContentItemIconProvider icons{container.Get<Velmora::Assets::AssetsLoaderService>(),
                                                            container.Get<Velmora::Memory::MemoryContextRoot>()};
    Hours hours;
    SpecialPackViewContentBuilder builder{icons, hours};
};

TEST_F(PackContentTest, ARowSaysWhatThereIsAndTheNextOneBouncesAfterIt) {
    const auto content =
        ToRewards({.coins = 500, .boosterWildJoker = 2, .noAds = true, .infiniteLivesDurationSeconds = 7200});
    std::deque<Row> rows;
    builder.BuildExcluding(content, [&]() -> IShopItemView& { return rows.emplace_back(); }, RewardType::Joker);
    ASSERT_EQ(rows.size(), 3u);
    const std::pair<const char*, float> expected[] = {{"x500", 1.8f}, {"No Ads", 2.4f}, {"2h", 2.7f}};
    for (size_t i = 0; i < rows.size(); ++i) {
        EXPECT_EQ(rows[i].text, expected[i].first);
        EXPECT_FLOAT_EQ(rows[i].delay, expected[i].second);
        EXPECT_EQ(rows[i].scale, 1);
    }
}

}
}
