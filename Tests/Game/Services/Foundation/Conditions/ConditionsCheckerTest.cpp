#include "Game/Services/Foundation/Conditions/ConditionsChecker.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"

#include <gtest/gtest.h>

#include "Tests/Modules/Logging/LogRecorder.h"

namespace Game::Services::Conditions {
namespace {

struct OnlyTheMagnet : Core::IStarterBoosterService {
    bool IsAnyBoosterAvailable(int32_t) const override { return true; }
    bool IsBoosterAvailable(Core::BoosterType booster, int32_t level) const override {
        return booster == Core::BoosterType::Magnet && level >= 5;
    }
    const Core::MagnetSearchSequence* GetMagnetSearchSequence(int32_t) const override { return nullptr; }
    bool ShouldSpendMoveOnBooster() const override { return true; }
};

TEST(ConditionsCheckerTest, AllConditionsMustBeMetAndInvalidOnesAreLogged) {
    Velmora::Logging::LogRecorder logger;
    const OnlyTheMagnet boosters;
    Saves::UserProgressData progress{.currentLevel = 4};
    bool isLivesSystemEnabled = true;
    const ConditionsChecker checker(progress, boosters, [&] { return isLivesSystemEnabled; }, logger);
    const ConfigCondition magnet{ConditionType::StarterBoosterAvailable, 0, "Magnet"};

    const std::pair<std::vector<ConfigCondition>, bool> cases[] = {
        {{}, true},
        {{{ConditionType::MinLevel, 4}}, true},
        {{{ConditionType::MinLevel, 5}}, false},
        {{magnet}, true},
        {{{ConditionType::StarterBoosterAvailable, 0, "Hammer"}}, false},
        {{magnet, {ConditionType::MinLevel, 1000}}, false},
        {{{ConditionType::FeatureActive, 0, "LivesSystem"}}, true},
        {{{ConditionType::FeatureActive, 0, "livessystem"}}, false},
    };
    for (const auto& test : cases) EXPECT_EQ(checker.Matches(test.first), test.second) << &test - cases;
    isLivesSystemEnabled = false;
    EXPECT_FALSE(checker.Matches(cases[6].first));

    EXPECT_TRUE(logger.lines.empty());
    EXPECT_TRUE(checker.Matches(std::vector{ConfigCondition(), magnet}));
    EXPECT_FALSE(checker.Matches(std::vector{ConfigCondition{ConditionType::LiveOpsFeatureActive}}));
    EXPECT_EQ(logger.lines, (std::vector<std::string>{
                                "Error: Type of condition is None, skip it",
                                "Error: Can not find condition checker for LiveOpsFeatureActive, return false at check"}));
}

}
}
