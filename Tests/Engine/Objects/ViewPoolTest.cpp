#include "Engine/Objects/ViewPool.h"

#include <gtest/gtest.h>

#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"
#include "Tests/Engine/Files/TemporaryFolder.h"

namespace Engine {
namespace {

struct Row : Component {
    RECORD(Row);
};
RECORD_MEMBERS(Row, "Row")

TEST(ViewPoolTest, HiddenViewsAreReused) {
    TemporaryFolder folder;
    folder.Write("Row.xml", "<template><object position='7 7'><Row/></object></template>");
    folder.Write("Other.xml", "<template><object/></template>");
    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame(clock, errors);
    World world(frame);
    ComponentTypes types;
    types.Add<Row>("Row");
    Templates templates(folder.Path(), types);
    ViewPool<Row> rows(templates, "Row");

    Row& first = rows.PrepareView(world.Root());
    Row& second = rows.PrepareView(world.Root());
    EXPECT_EQ(first.Owner().Position(), Vector3());
    rows.ResetView(first);
    EXPECT_EQ(rows.Shown(), std::vector{&second});
    EXPECT_EQ(&rows.PrepareView(world.Root()), &first);
    EXPECT_EQ(first.Owner().SiblingIndex(), 1u);

    second.Owner().Destroy();
    rows.ResetAllViews();
    EXPECT_TRUE(rows.Shown().empty());
    EXPECT_EQ(&rows.PrepareView(world.Root().AddChild("elsewhere")), &first);
    EXPECT_EQ(first.Owner().Parent()->Name(), "elsewhere");
    ViewPool<Row> others(templates, "Row");
    others.CollectViews(*first.Owner().Parent());
    others.ResetView(first, &world.Root());
    EXPECT_EQ(first.Owner().Parent(), &world.Root());
    EXPECT_NE(&others.PrepareView(world.Root(), [](const Row&) { return false; }), &first);
    EXPECT_EQ(&others.PrepareView(world.Root()), &first);
    EXPECT_THROW(ViewPool<Row>(templates, "Other").PrepareView(world.Root()), TemplateError);
}

}
}
