#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

using Core::ContainerType;

struct FeedbackViewSystemTest : testing::Test {
    FeedbackViewSystemTest() { extras.configuration.coreVisualFeedback.cardPlacement = true; }

    static bool IsAnySeen(const std::vector<Engine::Handle<Engine::Object>>& shows) {
        return std::ranges::any_of(shows, [](const auto& show) { return show->IsActive(); });
    }

    std::set<std::string> Shown(BoardTable& table) {
        constexpr const char* announcers[] = {"Done", "WellDone", "MagicMoment", "WinningMove"};
        std::set<std::string> shown;
        const ViewWorld& world = table.Board().World();
        for (double time = 0; time < 3; time += 0.1) {
            table.Run(0.1);
            if (IsAnySeen(world.emojis)) shown.insert("emoji");
            if (IsAnySeen(world.bubbles)) shown.insert("bubble");
            for (size_t i = 0; i < world.announcers.size(); ++i) {
                if (world.announcers[i]->IsActive()) shown.insert(announcers[i]);
            }
        }
        return shown;
    }

    SingleLevel::LevelExtras extras;
};

TEST_F(FeedbackViewSystemTest, OnlyTheBestResultOfAMoveIsPraised) {
    const struct {
        const char* layout;
        const char* card;
        ContainerType type;
        int index;
        std::set<std::string> praise;
    } cases[] = {
        {"stock A B | home | home | stack a1 | stack a2", "a2", ContainerType::PlayStack, 0, {"emoji"}},
        {"stock A B | home | home | stack | stack b1 a2", "a2", ContainerType::PlayStack, 0, {}},
        {"stock B | home | home | stack A | stack b1 a2", "A", ContainerType::Home, 0, {}},
        {"stock b1 | home A | home | stack a1 | stack b2 B a2", "a1", ContainerType::Home, 0, {"emoji"}},
        {"stock b1 | home A | home | stack a1 a2 | stack b2 B", "B", ContainerType::Home, 1, {"bubble"}},
        {"stock C c1 | home A | home | stack a1 | stack b2 B", "a1", ContainerType::Home, 0, {"MagicMoment"}},
        {"stock b1 | home A | home | stack a1 | stack b2 B", "a1", ContainerType::Home, 0, {"WinningMove"}},
    };
    for (const auto& [layout, card, type, index, praise] : cases) {
        BoardTable table(layout, extras);
        table.Run(1.5);
        table.Move(card, type, index);
        EXPECT_EQ(Shown(table), praise) << card << " in " << layout;
        EXPECT_EQ(table.Board().VisualFeedbackShows(), static_cast<int>(praise.size())) << layout;
    }
}

TEST_F(FeedbackViewSystemTest, EachMoveShowsANewEmojiUntilAllWereUsed) {
    BoardTable table("stock A B | home | stack a1 | stack a2 a3 a4 a5 a6 a7 a8 a9", extras);
    const auto& emojis = table.Board().World().emojis;
    std::set<const Engine::Object*> seen;
    for (size_t i = 0; i < emojis.size(); ++i) {
        table.Run(1.5);
        table.ToStack("a2", 0);
        table.Run(0.5);
        for (const auto& emoji : emojis) {
            if (emoji->IsActive()) seen.insert(emoji.Get());
        }
        table.Undo();
    }
    EXPECT_EQ(seen.size(), emojis.size());
}

}
}
