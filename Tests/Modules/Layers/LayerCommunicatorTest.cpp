/*
 * Sends events through the service and checks in a log who receives them, and in what order.
 */
#include "Modules/Layers/LayerCommunicatorService.h"

#include <gtest/gtest.h>

#include <string>

namespace Velmora::Layers {
namespace {

struct LevelLost {
    int level;
};
struct HintWanted {};

TEST(LayerCommunicatorTest, AnEventReachesTheSubscribersOfItsType) {
    LayerCommunicatorService layers;
    std::string log;
    // Nobody has subscribed yet, so this event is lost and is not delivered later.
    layers.Send(LevelLost{1});
    const auto hint = layers.Subscribe<HintWanted>([&](const HintWanted&) { log += "hint "; });
    auto first = layers.Subscribe<LevelLost>([&](const LevelLost& lost) {
        log += "lost" + std::to_string(lost.level) + " ";
        // The inner event is delivered at once, so the hint is logged before the second subscriber
        // has its turn.
        if (lost.level == 2) layers.Send(HintWanted());
    });
    const auto second = layers.Subscribe<LevelLost>([&](const LevelLost&) { log += "second "; });
    layers.Send(LevelLost{2});
    EXPECT_EQ(log, "lost2 hint second ");
    first.End();
    layers.Send(LevelLost{3});
    EXPECT_EQ(log, "lost2 hint second second ");
}

}
}
