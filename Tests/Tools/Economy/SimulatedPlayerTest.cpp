#include "Tools/Economy/SimulatedPlayer.h"

#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"

#include <gtest/gtest.h>

namespace Tools::Economy {
namespace {

constexpr int Days = 90;

struct SimulatedPlayerTest : testing::Test {
    const Game::Services::Configuration::GameplayRemoteConfigs configs =
        Game::Services::Configuration::ReadShippedConfiguration();
    const std::vector<PlayedLevel> levels = Levels::PlayShippedLevels("en", 100);

    template <class Value>
    double MeanOf(int levelsADay, double slowness, Value value) {
        constexpr unsigned Players = 50;
        double sum = 0;
        for (unsigned luck = 0; luck < Players; ++luck) {
            sum += value(SimulatedPlayer(configs, levels, levelsADay, slowness, luck).SimulateDays(Days));
        }
        return sum / Players;
    }
};

TEST_F(SimulatedPlayerTest, PlayersHaveNeitherTooManyNorTooFewCoins) {
    const double moreMoves = configs.softCurrencyConfig.outOfMoves.price;
    for (const int levelsADay : {3, 7, 20}) {
        SCOPED_TRACE(levelsADay);
        EXPECT_LT(MeanOf(levelsADay, 1, [](const Ledger& ledger) { return ledger.balances.back(); }), 15 * moreMoves);
        const auto paidLosses = [](const Ledger& ledger) { return 1 - ledger.unpaidLosses / ledger.losses; };
        EXPECT_GT(MeanOf(levelsADay, 1.05, paidLosses), 0.35)
            << "share of losses in which slower players can pay for more moves";
    }
}

TEST_F(SimulatedPlayerTest, BuildingTheTownTakesAlmostThreeMonthsWithoutLongPauses) {
    const auto lastDay = [](const Ledger& ledger) { return ledger.regionDays.size() < 4 ? Days : ledger.regionDays.back(); };
    EXPECT_GT(MeanOf(7, 1, lastDay), 75);
    EXPECT_LT(MeanOf(7, 1, lastDay), Days);
    EXPECT_LT(MeanOf(3, 1, [](const Ledger& ledger) { return ledger.longestPause; }), 5);
}

}
}
