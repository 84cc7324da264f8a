#include <algorithm>
#include <array>
#include <random>

#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Services/Content/Levels/DynamicDifficultyService.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/Saves/UserDataLoader.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"
#include "Tools/Levels/PlayedLevels.h"

namespace Tools::Levels {
namespace {

using namespace Game::Services;
namespace LevelDataHandler = Game::Core::Levels::LevelDataHandler;
using Game::Services::Levels::LevelResultType;

constexpr size_t Difficulties = 5;  // easy, medium, hard, very hard, super hard
// How many of 100 players lose a level of each difficulty at the first attempt. The tool that deals the levels aims at
// these numbers.
constexpr std::array<double, Difficulties> LostAsDealt{0, 4, 10, 22, 35};

struct Losses {
    std::array<int, Difficulties> played{};
    std::array<int, Difficulties> lost{};  // at the first attempt
    int extraMoves = 0;                    // in percent of the move limit, summed over all levels and players
};

struct LevelLossesTest : Storage::StorageFixture, testing::WithParamInterface<const char*> {
    Engine::Signal<const Engine::Drawing::WindowEvent&> windowEvent;
    Velmora::Lifecycle::ApplicationEventsInvoker events{windowEvent, log, errors};
    Saves::UserDataLoader loader{storage, clock, log, [](const std::string&, const std::string&) {}};
    Saves::UserDataService saves{storage, loader, events, frame};
    const Configuration::DynamicDifficultyConfig config = Configuration::ReadShippedConfiguration().dynamicDifficultyConfig;

    LevelLossesTest() { Wait(saves.Initialize()); }

    // Each of 100 players plays 100 levels in a row. The game gives them more or fewer moves, depending on their
    // results. `slowness` multiplies the number of moves that they need.
    Losses Play(std::span<const PlayedLevel> levels, double slowness) {
        Game::Services::Levels::DynamicDifficultyService difficulty(config, saves, log);
        std::mt19937 random(7);
        Losses losses;
        for (int player = 0; player < 100; ++player) {
            saves.Data().dynamicDifficultyData = {};
            saves.Data().userProgress.currentLevel = 11;
            for (const PlayedLevel& level : levels) {
                const int32_t moves = LevelDataHandler::GetStepsLimit(true, level.movesLimit, difficulty.Penalty());
                const auto wins = [&] { return level.needed[random() % level.needed.size()] * slowness <= moves; };
                losses.extraMoves += difficulty.Penalty();
                const auto kind = static_cast<size_t>(level.difficulty);
                ++losses.played[kind];
                difficulty.StartRecording();
                // After seven losses, the player uses a booster and wins.
                for (int attempt = 1; attempt < 8 && !wins(); ++attempt) {
                    losses.lost[kind] += attempt == 1;
                    difficulty.StartRecording();
                    difficulty.UpdateProgress(LevelResultType::Restart);
                }
                difficulty.UpdateProgress(LevelResultType::Clean);
                difficulty.IncrementPointer();
                difficulty.CheckProgress();
                ++saves.Data().userProgress.currentLevel;
            }
        }
        return losses;
    }
};
INSTANTIATE_TEST_SUITE_P(Languages, LevelLossesTest, testing::Values("en", "de", "es"));

TEST_P(LevelLossesTest, PlayersLoseAsOftenAsTheDifficultyIntends) {
    const std::vector<PlayedLevel> levels = PlayShippedLevels(GetParam(), 100);
    for (const size_t first : {size_t{11}, levels.size() / 2 - 50, levels.size() - 100}) {
        const auto inARow = std::span(levels).subspan(first, 100);
        const Losses usual = Play(inARow, 1);
        for (size_t i = 0; i < Difficulties; ++i) {
            ASSERT_GT(usual.played[i], 0);
            EXPECT_NEAR(100.0 * usual.lost[i] / usual.played[i], LostAsDealt[i], 10)
                << "difficulty " << i << " in the 100 levels after level " << first
                << ". If the rules of the game have changed, delete Assets/Levels/Deals.txt, so that the build chooses "
                   "new deals";
        }
        EXPECT_LT(usual.extraMoves, Play(inARow, 1.1).extraMoves / 10)
            << "slower players must get over ten times as many extra moves";
    }
}

TEST_P(LevelLossesTest, VeryHardLevelsAreLostLessOftenThanSuperHardOnes) {
    const std::vector<PlayedLevel> levels = PlayShippedLevels(GetParam(), 100);
    for (size_t i = 0; i < levels.size(); ++i) {
        if (levels[i].difficulty != 3) continue;
        const auto lost = std::ranges::count_if(levels[i].needed, [&](int moves) { return moves > levels[i].movesLimit; });
        EXPECT_LT(static_cast<double>(lost), LostAsDealt[4]) << "level " << i + 1 << " in the order of play";
    }
}

}
}
