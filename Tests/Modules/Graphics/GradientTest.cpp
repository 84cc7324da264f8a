#include "Modules/Graphics/Recolouring/Gradient.h"

#include <gtest/gtest.h>

namespace Velmora::Graphics {
namespace {

TEST(GradientTest, ColoursAreBlendedUnlessTheGradientIsFixed) {
    const struct {
        const char* gradient;
        float time;
        const char* color;
    } cases[] = {
        {"0 #000, 1 #fff", 0.2f, "#333"},          {"0.4 #f00, 0.6 #0f0", 0, "#f00"},
        {"0.4 #f00, 0.6 #0f0", 1, "#0f0"},         {"0 #f00f, 1 #f000", 0.4f, "#ff000099"},
        {"fixed 0.5 #f00, 1 #0f08", 0.5f, "#f00"}, {"fixed 0.5 #f00, 1 #0f08", 0.51f, "#0f08"},
    };
    for (const auto& [text, time, color] : cases) {
        Gradient gradient;
        ASSERT_TRUE(FromText(text, gradient)) << text;
        EXPECT_EQ(gradient.Evaluate(time).ToText(), Engine::Color::Parse(color)->ToText()) << text << " at " << time;
    }
    EXPECT_EQ(Gradient().Evaluate(0.5f), Engine::Colors::White);
    for (const char* wrong : {"", "0", "#fff", "0 #fff 1 #000", "1 #fff, 0 #000"}) {
        Gradient gradient;
        EXPECT_FALSE(FromText(wrong, gradient)) << wrong;
    }
}

}
}
