#include "Game/Shop/BirthdayOfferViews.h"

#include "Engine/Assets/SpriteStore.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Tests/Game/Services/Content/Localization/EnglishTimes.h"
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

TEST_F(PackContentTest, EachRewardHasItsTextAndBouncesAfterThePreviousOne) {
    const auto content =
        ToRewards({.coins = 500, .boosterWildJoker = 2, .noAds = true, .infiniteLivesDurationSeconds = 7200});
    std::deque<Row> rows;
    builder.BuildExcluding(content, [&]() -> IShopItemView& { return rows.emplace_back(); }, RewardType::Joker);
    ASSERT_EQ(rows.size(), 3u);
    const std::pair<const char*, float> expected[] = {{"x500", 1.8f}, {"Rewards/NoAds", 2.4f}, {"02h", 2.7f}};
    for (size_t i = 0; i < rows.size(); ++i) {
        EXPECT_EQ(rows[i].text, expected[i].first);
        EXPECT_FLOAT_EQ(rows[i].delay, expected[i].second);
        EXPECT_EQ(rows[i].scale, 1);
    }
}

TEST_F(PackContentTest, TheBirthdayOfferShowsCoinsSeparatelyAndTheRestInTwoRows) {
    struct {
        std::vector<GameRewardEntry> content;
        std::vector<std::string> top, bottom;
        int32_t coins;
        bool isBig;
    } const cases[] = {
        {{{RewardType::Coins, 100}, {RewardType::Hint, 0}, {RewardType::Coins, 250}}, {}, {}, 250, false},
        {{{RewardType::Hint, 2}, {RewardType::Coins, 0}}, {"x2"}, {}, 0, true},
        {{{RewardType::Hint, 2}, {RewardType::Undo, 3}}, {"x2", "x3"}, {}, 0, false},
        {{{RewardType::Coins, 4500}, {RewardType::InfiniteLives, 7200}, {RewardType::Joker, 5}, {RewardType::Hint, 8}},
         {"02h"},
         {"x5", "x8"},
         4500,
         false},
        {{{RewardType::Hint, 1},
          {RewardType::Undo, 2},
          {RewardType::Joker, 3},
          {RewardType::Magnet, 4},
          {RewardType::Hammer, 5}},
         {"x1", "x2"},
         {"x3", "x4", "x5"},
         0,
         false},
    };
    auto& top = world.Root().AddChild("Top");
    auto& bottom = world.Root().AddChild("Bottom");
    for (const auto& [content, inTop, inBottom, coins, isBig] : cases) {
        std::deque<Row> items[2];
        const auto result = BirthdayOfferRewardGridBuilder(builder).Populate(
            content, [&](Engine::Object& row) -> IShopItemView& { return items[&row == &bottom].emplace_back(); }, top,
            bottom, "bd_offer");
        std::vector<std::string> texts[2];
        float delay = 1.8f;
        for (int row = 0; row < 2; ++row) {
            for (const Row& item : items[row]) {
                texts[row].push_back(item.text);
                EXPECT_FLOAT_EQ(item.delay, delay);
                delay += 0.3f;
            }
        }
        EXPECT_EQ(texts[0], inTop);
        EXPECT_EQ(texts[1], inBottom);
        EXPECT_EQ(bottom.IsActiveSelf(), !inBottom.empty());
        EXPECT_EQ(result.hasCoins, coins > 0);
        EXPECT_EQ(result.coinsAmount, coins);
        EXPECT_EQ(ShouldUseBigRewardItem(content), isBig);
    }
}

}
}
