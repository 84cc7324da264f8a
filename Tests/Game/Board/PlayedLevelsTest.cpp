#include <gtest/gtest.h>

#include <map>
#include <random>

#include "Game/Services/Content/Levels/ShippedLevels.h"
#include "Game/SingleLevel/LevelInPlay.h"
#include "Game/SingleLevel/SolverMoves.h"
#include "Game/SingleLevel/TouchPlayer.h"
#include "Tests/Game/Board/BoardApplication.h"

namespace Game::Board {
namespace {

using Core::CardHandle;
using Core::ContainerType;
using Engine::Vector2;

struct Screen {
    int width;
    int height;
    Look look;
};

struct PlayedLevelsTest : testing::TestWithParam<Screen> {
    void Start(std::string_view id) {
        const auto& entry = levels.Find(id);
        auto [read, pictures] = levels.Read(entry);
        prepared = levels.Prepare(read, entry);
        level = std::make_unique<SingleLevel::LevelInPlay>(game.application, audio, prepared, pictures, GetParam().look);
        player.emplace(game.application.touches, level->Board(), level->Rules().World());
    }

    void Play(const Core::MoveData& move, SingleLevel::TouchPlayer::Pace pace) {
        player->Begin(move, pace);
        do game.Run(FrameTime, FrameTime);
        while (!player->Advance(FrameTime));
        game.Run(FrameTime, FrameTime);
    }

    std::string Describe(const Core::MoveData& move) {
        const Core::LogicWorld& world = level->Rules().World();
        const auto& target = world.containerEntities[move.targetContainerID];
        const std::string card = world.cardMap.IdOf(move.cardID);
        return card + " from " + std::to_string(world.cardEntities[move.cardID].containerID.index) + " to " +
               std::to_string(move.targetContainerID.index) +
               (target.IsEmpty() ? "" : ", onto " + world.cardMap.IdOf(target.cardList.back()));
    }

    using Table = std::map<std::string, std::string>;

    std::string Print(const Card& card) {
        switch (SideOf(card.State())) {
            case CardSide::Back:
                return " ?";
            case CardSide::Edge:
                return " -";
            default:
                return " " + Name(card.cardID) + (card.count ? card.count->text : "");
        }
    }
    std::string Name(CardHandle cardID) { return level->Rules().World().cardMap.IdOf(cardID); }

    Table CardsOnBoard() {
        std::vector<const Card*> cards;
        for (const CardViewEntity& view : level->Board().World().cardViewEntities) {
            if (view.cardView->IsVisible()) cards.push_back(view.cardView.Get());
        }
        std::ranges::sort(cards, {}, [](const Card* card) { return card->Owner().Get<Engine::SortingGroup>()->order; });
        Table table;
        std::map<std::string, float> lowest;
        for (const Card* card : cards) {
            const Vector2 at = card->picture->WorldPosition();
            const std::string place = PlaceAt(at);
            if (lowest.contains(place) && place.starts_with("stack")) {
                EXPECT_LE(at.y, lowest[place]) << "in " << place;
            }
            lowest[place] = at.y;
            table[place] += Print(*card);
        }
        return table;
    }

    std::string PlaceAt(Vector2 at) {
        const BoardView& board = level->Board().View();
        const int column =
            static_cast<int>(std::lround((at.x - board.playStacks->WorldPosition().x) / BoardView::SlotDistance));
        if (at.y > board.homeSlots->WorldPosition().y + 1) return "waste";
        return (at.y > board.playStacks->WorldPosition().y + 1 ? "home " : "stack ") + std::to_string(column);
    }

    // Face-up cards in the stacks and the waste are printed as the board shows them, so the tests only compare their
    // places.
    Table CardsInRules() {
        const Core::LogicWorld& world = level->Rules().World();
        Table table;
        for (const Core::ContainerEntity& container : world.containerEntities) {
            const auto& cards = container.cardList;
            const std::string index = std::to_string(container.containerIdx);
            if (cards.empty()) continue;
            if (container.containerType == ContainerType::Home) {
                table["home " + index] = " " + Name(cards[0]) + std::to_string(cards.size() - 1) + "/" +
                                         std::to_string(world.cardEntities[cards[0]].wordsRequired);
            } else if (container.containerType == ContainerType::Waste) {
                for (size_t hidden = 1; hidden < std::min<size_t>(cards.size(), 4); ++hidden) table["waste"] += " -";
                table["waste"] += Print(level->Board().Table().CardOf(cards.back()));
            } else if (container.containerType == ContainerType::PlayStack) {
                for (const CardHandle cardID : cards) {
                    const bool isHidden = world.cardEntities[cardID].HasFlag(Core::CardState::Hidden);
                    table["stack " + index] += isHidden ? " ?" : Print(level->Board().Table().CardOf(cardID));
                }
            }
        }
        return table;
    }

    static constexpr double FrameTime = 1.0 / 60;

    BoardApplication game{GetParam().width, GetParam().height};
    Engine::Sound::Mixer mixer;
    Services::Audio::AudioSourceManager audio{mixer};
    Services::Levels::ShippedLevels levels{"en"};
    Core::Levels::LevelDto prepared;
    std::unique_ptr<SingleLevel::LevelInPlay> level;
    std::optional<SingleLevel::TouchPlayer> player;
};

TEST_P(PlayedLevelsTest, ALevelCanBeWonAtAnyPace) {
    // The board may ignore a touch that comes too early, but such a touch must not use up a move.
    constexpr SingleLevel::TouchPlayer::Pace usual{0.35, 0.25};
    constexpr SingleLevel::TouchPlayer::Pace paces[] = {{0.03, 0}, {0.1, 0.05}, {0.2, 0.1}, usual};
    for (const auto pace : paces) {
        int moves = 0;
        int refused = 0;
        int drawnOn = 0;
        int drawnTooEarly = 0;
        for (const char* id : {"2", "12", "22", "28", "60"}) {
            Start(id);
            auto lastMove = Core::MoveType::PlaceToPlayStack;
            for (const auto& move : SingleLevel::FindWinningMoves(prepared)) {
                const int stepsBefore = level->Rules().CurrentStepsCount();
                ++moves;
                // The classic stock deals no card while the previous one is still flying.
                const bool waitsForStock = GetParam().look == Look::Classic && move.moveType == Core::MoveType::StockCard &&
                                           lastMove == Core::MoveType::StockCard;
                lastMove = move.moveType;
                drawnOn += waitsForStock;
                for (int tries = 0; tries < 60 && level->Rules().CurrentStepsCount() == stepsBefore; ++tries) {
                    Play(move, pace);
                    (waitsForStock ? drawnTooEarly : refused) += level->Rules().CurrentStepsCount() == stepsBefore;
                }
                ASSERT_EQ(level->Rules().CurrentStepsCount(), stepsBefore - 1)
                    << "level " << id << ": " << Describe(move) << " with " << stepsBefore << " moves left, dragged in "
                    << pace.drag << " s";
            }
            EXPECT_TRUE(level->Rules().World().gameState.IsWon()) << id;
        }
        if (pace.drag != usual.drag) continue;
        EXPECT_LE(refused, moves / 50);
        EXPECT_LE(drawnTooEarly, drawnOn) << "after an ignored tap on the stock, the next tap must deal a card";
    }
}

TEST_P(PlayedLevelsTest, TheBoardMatchesTheRulesAfterEachMove) {
    for (const char* id : {"22", "28", "40"}) {
        Start(id);
        game.Run(2);
        EXPECT_EQ(CardsOnBoard(), CardsInRules());
        for (const auto& move : SingleLevel::FindWinningMoves(prepared)) {
            Play(move, {.drag = 0.1, .pause = 0});
            game.Run(1.6);
            ASSERT_EQ(CardsOnBoard(), CardsInRules()) << "level " << id << ": " << Describe(move);
        }
    }
}

TEST_P(PlayedLevelsTest, TheBoardMatchesTheRulesAfterRandomTouches) {
    std::minstd_rand random(7);
    const auto below = [&random](size_t limit) { return random() % limit; };
    for (const char* id : {"22", "40", "60", "80"}) {
        Start(id);
        auto& touches = game.application.touches;
        auto& world = level->Rules().World();
        const auto anyCard = [&] {
            const Card& card = level->Board().Table().CardOf({static_cast<uint16_t>(below(world.cardEntities.Length()))});
            return level->Board().View().camera->ToScreen(card.Owner().WorldPosition() + Vector2{0, 1.6f});
        };
        int moves = 0;
        for (int i = 0; i < 1000; ++i) {
            const int steps = world.gameState.currentSteps = 1000;
            touches.Down(0, anyCard());
            for (size_t stops = below(4); stops > 0; --stops) {
                touches.Move(0, anyCard());
                game.Run(FrameTime * static_cast<double>(below(12)), FrameTime);
            }
            touches.Up(0, anyCard());
            game.Run(FrameTime * static_cast<double>(below(20)), FrameTime);
            if (world.gameState.currentSteps != steps) ++moves;
            if (below(6) == 0) level->Window().OnUndoUsed.Fire();
            if (below(50) > 0) continue;
            game.Run(3);
            ASSERT_EQ(CardsOnBoard(), CardsInRules()) << "level " << id << ", touch " << i;
        }
        EXPECT_GT(moves, 20) << id;
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, PlayedLevelsTest,
                         testing::Values(Screen{1080, 1920, Look::Classic}, Screen{1080, 2400, Look::Classic},
                                         Screen{1536, 2048, Look::Classic}, Screen{1080, 1920, Look::New},
                                         Screen{1080, 2400, Look::New}, Screen{1536, 2048, Look::New}),
                         [](const auto& info) {
                             const Screen& screen = info.param;
                             return std::string(NameOf(screen.look)) + std::to_string(screen.width) + "x" +
                                    std::to_string(screen.height);
                         });
}
}
