#include "Engine/Events/DisposableAction.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Memory {
namespace {

struct MemoryContextTest : FrameworkTest {
    std::string freed;
    std::optional<MemoryContextRoot> root{std::in_place, frame};

    void Load(const std::string& name, const MemoryContext& memory) {
        memory.AttachDependency(std::make_shared<Engine::DisposableAction>([this, name] { freed += name; }));
    }
};

TEST_F(MemoryContextTest, ReleasedContextsAreFreedAfterFiveSecondsOneInEachFrame) {
    auto state = root->MemoryContext().CreateChildContextSource();
    auto window = state.MemoryContext().CreateChildContextSource();
    auto popup = state.MemoryContext().CreateChildContextSource();
    Load("s", state);
    Load("t", state);
    Load("w", window);
    Load("p", popup);
    state.Release();
    frame.SetTimeScale(0);
    Run(4.9);
    EXPECT_EQ(freed, "");
    clock.Advance(1);
    for (const std::string expected : {"p", "pw", "pwst"}) {
        frame.Run(0.01);
        EXPECT_EQ(freed, expected);
    }
}

TEST_F(MemoryContextTest, NothingCanBeAttachedToAReleasedContext) {
    auto window = root->MemoryContext().CreateChildContextSource();
    const MemoryContext memory = window;
    window = MemoryContextSource();
    EXPECT_THROW(Load("w", memory), std::logic_error);
    EXPECT_THROW(memory.CreateChildContextSource(), std::logic_error);
    EXPECT_THROW(Load("w", MemoryContext()), std::logic_error);
}

TEST_F(MemoryContextTest, EverythingIsFreedWhenTheApplicationEnds) {
    auto state = root->MemoryContext().CreateChildContextSource();
    auto released = root->MemoryContext().CreateChildContextSource();
    Load("s", state);
    Load("x", released);
    Load("r", root->MemoryContext());
    released.Release();
    root.reset();
    EXPECT_EQ(freed, "xsr");
    state.Release();
}

}
}
