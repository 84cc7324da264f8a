#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"
#include "Engine/Scene/SpriteGroup.h"
#include "Engine/Scene/SpriteRenderer.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct SpriteGroupTest : testing::Test, ISpriteSource {
    const Drawing::Sprite* FindSprite(std::string_view) const override { return nullptr; }

    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
    Scene scene{{"Default"}, *this};
    World world{frame};
    Tweens tweens{frame};
};

TEST_F(SpriteGroupTest, ANewFadeOfAllSpritesStartsFromTheCurrentAlpha) {
    Object& card = world.Root().AddChild("card");
    auto& hidden = card.AddChild("hidden").Add<SpriteRenderer>(scene);
    hidden.color = {1, 0, 0, 1};
    hidden.Owner().SetActive(false);
    auto& shadow = card.AddChild("shadow").Add<SpriteRenderer>(scene);
    auto& group = card.Add<SpriteGroup>(tweens);
    const auto run = [&](int frames) {
        for (int i = 0; i < frames; ++i) frame.Run(0.125);
    };

    group.FadeTo(0, 0.5f, 1, Movement::Ease::Linear);
    run(4);
    EXPECT_EQ(group.alpha, 1);
    run(4);
    EXPECT_NEAR(hidden.color.a, 0.5f, 0.13f);
    EXPECT_EQ(hidden.color.r, 1);

    shadow.Owner().Destroy();
    const float reached = group.alpha;
    group.FadeTo(1, 0, 1, Movement::Ease::Linear);
    run(1);
    EXPECT_GE(group.alpha, reached);
    run(9);
    EXPECT_EQ(hidden.color.a, 1);
}

}
}
