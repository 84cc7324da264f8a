#include "Game/Core/Animations/AnimationWorld.h"

#include <gtest/gtest.h>

#include "Tests/Game/Core/LogRecorder.h"

namespace Game::Core {

class AnimationWorldTest : public testing::Test {
protected:
    struct Step : IAnimation {
        Step(std::string& out, char letter, int duration, std::function<void()> then)
            : m_out(out), m_letter(letter), m_frames(duration), m_then(std::move(then)) {}

        UpdateResult Update(bool enforceComplete) override {
            if (!enforceComplete && m_frames-- > 0) {
                return UpdateResult::Running;
            }
            m_out += m_letter;
            if (m_then) {
                m_then();
            }
            return UpdateResult::Completed;
        }

        std::string& m_out;
        char m_letter;
        int m_frames;
        std::function<void()> m_then;
    };

    JobHandle Add(ChainHandle chain, char letter, int frames = 0, uint8_t order = 0, std::function<void()> then = {}) {
        return world.AddJobToChain(chain, order, std::make_unique<Step>(out, letter, frames, std::move(then)));
    }

    std::string Frame() {
        out.clear();
        world.Update();
        return out;
    }
    std::string Complete(ChainHandle chain, DependencyHandling handling) {
        out.clear();
        world.Complete(chain, handling);
        return out;
    }

    LogRecorder recorder;
    AnimationWorld world{4, 8, 4, recorder.log};
    std::string out;
    const AnimationKey card{.id = 3};
};

TEST_F(AnimationWorldTest, JobsOfAChainRunInOrder) {
    const ChainHandle chain = world.GetOrCreateChain(card);
    Add(chain, 'a');
    Add(chain, 'b', 1);
    Add(chain, 'c');
    EXPECT_FALSE(world.IsActive(card));
    EXPECT_EQ(Frame(), "a");
    EXPECT_TRUE(world.IsActive(card));
    EXPECT_EQ(Frame(), "bc");
    EXPECT_FALSE(world.HasPlayingAnimations());
}

TEST_F(AnimationWorldTest, JobsWithALowerOrderRunFirstButDoNotInterruptARunningJob) {
    const ChainHandle chain = world.GetOrCreateChain("deal");
    Add(chain, 'x', 1, 5);
    EXPECT_EQ(Frame(), "");
    Add(chain, 'b', 0, 3);
    Add(chain, 'c', 0, 3);
    Add(chain, 'a', 0, 1);
    EXPECT_EQ(Frame(), "xabc");
}

TEST_F(AnimationWorldTest, AJobCanWaitForAJobOfAnotherChain) {
    const ChainHandle first = world.CreateChain();
    const ChainHandle second = world.GetOrCreateChain(card);
    Add(first, 'a', 1);
    const JobHandle last = Add(first, 'b');
    Add(first, 'c', 5);
    world.AddDependency(Add(second, 'z'), last);
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Frame(), "ab");
    EXPECT_EQ(Frame(), "z");
}

TEST_F(AnimationWorldTest, CompletingAChainCanStopAtDependenciesOrIgnoreOrCompleteThem) {
    struct Case {
        DependencyHandling handling;
        const char* ended;
    };
    for (const Case& c : {Case{DependencyHandling::Stop, "a"}, Case{DependencyHandling::Ignore, "abc"},
                          Case{DependencyHandling::Complete, "axybc"}}) {
        world.Clear();
        const ChainHandle awaited = world.CreateChain();
        Add(awaited, 'x', 5);
        Add(awaited, 'y', 5);
        const ChainHandle chain = world.CreateChain();
        Add(chain, 'a', 5);
        world.AddDependency(Add(chain, 'b', 5), awaited);
        Add(chain, 'c', 5);
        EXPECT_EQ(Complete(chain, c.handling), c.ended);
    }
}

TEST_F(AnimationWorldTest, CallbacksMayCompleteAddAndClearJobs) {
    const ChainHandle chain = world.GetOrCreateChain(card);
    Add(chain, 'a', 0, 0, [&] { world.Complete(card, DependencyHandling::Complete); });
    Add(chain, 'b', 0, 0, [&] { Add(world.GetOrCreateChain(card), 'd', 0, 0); });
    Add(chain, 'c', 0, 1, [&] { world.Clear(); });
    EXPECT_EQ(Frame(), "abdc");
    EXPECT_FALSE(world.HasPlayingAnimations());
}

TEST_F(AnimationWorldTest, JobsContinueAfterAnExceptionInOneOfThem) {
    Add(world.CreateChain(), 'a');
    const ChainHandle chain = world.CreateChain();
    Add(chain, 'x', 0, 0, [] { throw std::runtime_error("broken"); });
    Add(chain, 'y');
    EXPECT_THROW(Frame(), std::runtime_error);
    EXPECT_EQ(Frame(), "ya");
}

TEST_F(AnimationWorldTest, ChainsThatWaitForEachOtherCanStillBeCompleted) {
    const ChainHandle a = world.CreateChain();
    const ChainHandle b = world.CreateChain();
    world.AddDependency(Add(a, 'a'), b);
    world.AddDependency(Add(b, 'b'), a);
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Complete(a, DependencyHandling::Complete), "ba");
}

TEST_F(AnimationWorldTest, JobsBeyondTheCapacityEndAtOnce) {
    const ChainHandle chain = world.CreateChain();
    for (char letter = 'a'; letter < 'i'; ++letter) {
        Add(chain, letter, 1);
    }
    const JobHandle tooMuch = Add(chain, 'z', 100);
    EXPECT_EQ(out, "z");
    world.AddDependency(tooMuch, chain);
    while (world.CreateChain() != ChainHandle{}) {
    }
    Add(world.GetOrCreateChain(card), 'y', 100);
    EXPECT_EQ(out, "zy");
    EXPECT_FALSE(recorder.lines.empty());
}

}
