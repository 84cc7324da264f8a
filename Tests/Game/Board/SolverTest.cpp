#include <gtest/gtest.h>

#include "Game/SingleLevel/LevelSeries.h"
#include "Tests/Game/Board/BoardApplication.h"

namespace Game::SingleLevel {
namespace {

// The first level is a tutorial, which allows one move at a time.
TEST(SolverTest, PlaysEveryLevelToItsEnd) {
    for (const char* id : {"1", "2", "28"}) {
        for (const Board::Look look : {Board::Look::Classic, Board::Look::New}) {
            Board::BoardApplication game;
            LevelSeries series(game.application, "en", look, LevelSeries::PlayedBy::Solver);
            series.Start(id);
            const auto window = game.application.world.Root().GetAll<PlainGameWindow>();
            ASSERT_EQ(window.size(), 1u);
            for (int seconds = 0; seconds < 240 && !window[0]->result->IsActive(); ++seconds) game.Run(1);
            EXPECT_TRUE(window[0]->result->IsActive()) << "level " << id << " on the " << NameOf(look) << " board";
        }
    }
}

}
}
