#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

using enum Platform::VibrationType;

TEST(HapticViewSystemTest, TheVibrationDependsOnTheResultOfTheMove) {
    SingleLevel::LevelExtras extras;
    extras.configuration.inGameStreakConfig.enable = false;  // a streak would vibrate, too
    BoardTable table("stock b3 | home A | home | stack a1 | stack b1 a2 | stack a3", extras);
    table.Run(1.5);
    const auto felt = [&] {
        table.Run(0.2);
        return std::exchange(table.vibrations, {});
    };
    table.Draw();
    EXPECT_EQ(felt(), std::vector{RigidImpact});
    table.ToStack("a2", 0);
    EXPECT_EQ(felt(), std::vector{RigidImpact});
    table.ToHome("a1", 0);
    EXPECT_EQ(felt(), std::vector{Success});
    table.ToStack("b1", 2);
    EXPECT_EQ(felt(), std::vector{Failure});
}

}
}
