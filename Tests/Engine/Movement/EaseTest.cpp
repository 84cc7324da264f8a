#include "Engine/Movement/Ease.h"

#include <gtest/gtest.h>

namespace Engine::Movement {
namespace {

TEST(EaseTest, EveryEaseGoesFrom0To1WithoutJumpsExceptHold) {
    for (const EnumName& name : NamesOf(static_cast<Ease*>(nullptr))) {
        const auto ease = static_cast<Ease>(name.value);
        EXPECT_EQ(Evaluate(ease, 0), 0) << name.name;
        EXPECT_EQ(Evaluate(ease, 1), 1) << name.name;
        if (ease == Ease::Hold) continue;
        for (float time = 0; time < 1; time += 0.001f) {
            ASSERT_NEAR(Evaluate(ease, time), Evaluate(ease, time + 0.001f), 0.05f) << name.name << " at " << time;
        }
    }
}

TEST(EaseTest, EasesHaveTheExpectedValues) {
    struct Case {
        Ease ease;
        float time;
        float place;
    };
    for (const auto& [ease, time, place] : {
             Case{Ease::OutQuad, 0.5f, 0.75f},
             Case{Ease::InCubic, 0.5f, 0.125f},
             Case{Ease::InOutQuad, 0.25f, 0.125f},
             Case{Ease::InOutSine, 0.5f, 0.5f},
             Case{Ease::OutSine, 1 / 3.0f, 0.5f},
             Case{Ease::OutBack, 0.58f, 1.1f},  // 10 % beyond the end
             Case{Ease::InBack, 0.42f, -0.1f},
             Case{Ease::OutBounce, 1 / 2.75f, 1},
         }) {
        EXPECT_NEAR(Evaluate(ease, time), place, 0.001f) << static_cast<int>(ease);
    }
    EXPECT_GT(Evaluate(Ease::OutBack, 0.58f, 3), 1.2f);
}

TEST(EaseTest, ACurveGoesThroughItsKeysAndIsConstantBeforeAndAfterThem) {
    Curve curve;
    ASSERT_TRUE(FromText("0 1, 0.5 3 Linear,\n 1 0 Hold", curve));
    for (const auto& [time, value] :
         {std::pair{-1.0f, 1.0f}, {0.25f, 2.0f}, {0.5f, 3.0f}, {0.9f, 3.0f}, {1.0f, 0.0f}, {9.0f, 0.0f}}) {
        EXPECT_FLOAT_EQ(curve.At(time), value) << time;
    }
    for (const char* wrong : {"0", "0 a", "0 1 Fast", "1 0, 0 1", "0 1 Linear 2", "0 nan", ","}) {
        EXPECT_FALSE(FromText(wrong, curve)) << wrong;
    }
    EXPECT_EQ(curve.At(0.5f), 3);
}

}
}
