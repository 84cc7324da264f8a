#include "Modules/Input/BlockableInput.h"

#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Input {
namespace {

struct BlockableInputTest : FrameworkTest {
    Engine::TouchInput touches{clock};
    Platform::CrashReporter reporter{folder / "crashes"};
    BlockableInput input{touches, frame, windowEvent, logger, &reporter};

    int Reports() const {
        std::error_code none;
        return std::filesystem::exists(folder / "crashes", none) ? 1 : 0;
    }
};

TEST_F(BlockableInputTest, TouchesStayBlockedUntilAllBlocksAreReleased) {
    const auto first = input.Block();
    const auto second = input.Block();
    input.Unblock(first);
    EXPECT_TRUE(touches.IsBlocked());
    input.Unblock(second);
    EXPECT_FALSE(touches.IsBlocked());

    const auto third = input.Block();
    input.Unblock(first);
    EXPECT_TRUE(touches.IsBlocked());
    input.Unblock(third);
}

TEST_F(BlockableInputTest, AForgottenBlockEndsTenSecondsAfterTheLatestBlockOrPauseOfTheGame) {
    const auto forgotten = input.Block();
    Run(9);
    input.Unblock(input.Block());
    Run(9);
    EXPECT_TRUE(touches.IsBlocked());
    windowEvent.Fire(Engine::Drawing::PauseEvent{true});
    Run(60);
    windowEvent.Fire(Engine::Drawing::PauseEvent{false});
    Run(9);
    EXPECT_TRUE(touches.IsBlocked());
    Run(1.5);
    EXPECT_FALSE(touches.IsBlocked());
    EXPECT_TRUE(logger.Has("ForceUnblock after 10s timeout. Last blocked by: BlockableInputTest.TestBody")) << Log();
    EXPECT_EQ(Reports(), 1);
    input.Unblock(forgotten);
}

TEST_F(BlockableInputTest, AWindowThatOpensByItselfIgnoresTouchesUntilThePlayerHasSeenIt) {
    auto showing = input.BlockWhileAppearing([]() -> Engine::Task<> { co_return; }());
    Run(0.5);
    EXPECT_TRUE(touches.IsBlocked());
    Run(0.2);
    EXPECT_FALSE(touches.IsBlocked());
}

TEST_F(BlockableInputTest, ALongChainOfBlocksIsReported) {
    const auto first = input.Block();
    std::vector<BlockableInput::Token> rest;
    for (int i = 0; i < 16; ++i) rest.push_back(input.Block());
    for (const auto token : rest) input.Unblock(token);
    EXPECT_TRUE(logger.Has("Chain overflow."));
    Run(6);
    const auto again = input.Block();
    Run(6);
    input.Unblock(first);
    input.Unblock(again);
    EXPECT_TRUE(logger.Has("Long block chain completed: 12.00s. Blocks in chain: 16")) << Log();
}

TEST_F(BlockableInputTest, TheBlockEndsWhenItsTaskFails) {
    const auto work = [this]() -> Engine::Task<> {
        co_await frame.Seconds(1);
        throw std::runtime_error("no network");
    };
    auto blocked = input.WithBlockUI(work());
    EXPECT_TRUE(touches.IsBlocked());
    Run(1.1);
    EXPECT_FALSE(touches.IsBlocked());
    EXPECT_EQ(blocked.Status(), Engine::TaskStatus::Failed);
}

}
}
