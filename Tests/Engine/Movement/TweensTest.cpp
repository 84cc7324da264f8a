#include "Engine/Movement/Tweens.h"

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"

#include <gtest/gtest.h>

#include <optional>

namespace Engine::Movement {
namespace {

struct TweensTest : testing::Test {
    ManualClock clock;
    std::string log;
    ErrorReporter errors{[this](std::exception_ptr) { log += "error "; }};
    Frame frame{clock, errors};
    Lifetime card;
    float x = 0;
    Vector3 place;
    std::optional<Tweens> player{frame};
    Tweens& tweens = *player;

    Property<float> X() {
        return Property(card, [this] { return x; }, [this](float to) { x = to; });
    }
    Property<Vector3> Place() {
        return Property(card, [this] { return place; }, [this](Vector3 to) { place = to; });
    }
    std::function<void()> Log(std::string word) {
        return [this, word = std::move(word)] { log += word + ' '; };
    }
    std::function<void(Ending)> LogEnd(std::string name) {
        return [this, name = std::move(name)](Ending how) {
            constexpr const char* words[] = {"completed", "killed", "inactive", "gone"};
            log += name + ':' + words[static_cast<int>(how)] + ' ';
        };
    }
    std::string Take() { return std::exchange(log, {}); }
};

TEST_F(TweensTest, ATweenStartsFromTheValueAtTheEndOfItsDelay) {
    tweens.To(X(), 10, 1).Eased(Ease::Linear).Delayed(0.5f).OnStart(Log("start")).OnComplete(Log("end"));
    x = 2;
    frame.Run(0.4);
    EXPECT_EQ(x, 2);
    x = 6;
    frame.Run(0.35);
    EXPECT_FLOAT_EQ(x, 7);
    frame.Run(0.75);
    EXPECT_EQ(x, 10);
    EXPECT_EQ(Take(), "start end ");
    EXPECT_EQ(tweens.Count(), 0u);
}

TEST_F(TweensTest, ATweenWithoutDurationEndsInTheNextUpdate) {
    tweens.To(X(), 5, 0).OnEnd(LogEnd("jump"));
    EXPECT_EQ(x, 0);
    frame.Run(0);
    EXPECT_EQ(x, 5);
    EXPECT_EQ(Take(), "jump:completed ");
}

TEST_F(TweensTest, OptionsChangeTheMovement) {
    struct Case {
        const char* name;
        std::function<Tween()> tween;
        Vector3 half;
        Vector3 end;
    };
    const Case cases[] = {
        {"relative", [&] { return tweens.To(Place(), {0, 2, 0}, 1).Relative(); }, {10, 1, 350}, {10, 2, 350}},
        {"from", [&] { return tweens.To(Place(), {0, 0, 0}, 1).From(Vector3{4, 4, 4}); }, {2, 2, 2}, {0, 0, 0}},
        {"only y", [&] { return tweens.To(Place(), {7, 7, 7}, 1).Only(Axes::Y); }, {10, 3.5f, 350}, {10, 7, 350}},
        {"shortest turn", [&] { return tweens.To(Place(), {0, 0, 10}, 1).Shortest(); }, {5, 0, 360}, {0, 0, 370}},
        {"onward",
         [&] { return tweens.To(Place(), {11, 0, 350}, 0.5f).Looped(2, Loop::Onward); },
         {11, 0, 350},
         {12, 0, 350}},
        {"yoyo", [&] { return tweens.To(Place(), {20, 0, 350}, 0.5f).Looped(2, Loop::Yoyo); }, {20, 0, 350}, {10, 0, 350}},
        {"along a line", [&] { return tweens.Along(Place(), {{10, 1, 350}, {10, 4, 350}}, 1); }, {10, 2, 350}, {10, 4, 350}},
        {"curve",
         [&] { return tweens.To(Place(), {20, 0, 350}, 1).Eased(Curve({{0, 0}, {0.5f, 2}, {1, 1}})); },
         {30, 0, 350},
         {20, 0, 350}},
    };
    for (const Case& test : cases) {
        place = {10, 0, 350};
        Tween tween = test.tween();
        if (std::string_view(test.name) != "curve") tween.Eased(Ease::Linear);
        for (const Vector3 expected : {test.half, test.end}) {
            frame.Run(0.5);
            EXPECT_NEAR(place.x, expected.x, 0.01f) << test.name;
            EXPECT_NEAR(place.y, expected.y, 0.01f) << test.name;
            EXPECT_NEAR(place.z, expected.z, 0.01f) << test.name;
        }
        EXPECT_FALSE(tween.IsAlive()) << test.name;
    }
}

TEST_F(TweensTest, LargeIntegersStayExact) {
    std::vector<long long> shown;
    tweens
        .Run(card, 9'000'000'000'000'000ll, 9'000'000'000'000'003ll, 0.3f,
             [&](long long number) { shown.push_back(number); })
        .Eased(Ease::Linear);
    for (int i = 0; i < 3; ++i) frame.Run(0.1);
    EXPECT_EQ(shown, (std::vector<long long>{9'000'000'000'000'001, 9'000'000'000'000'002, 9'000'000'000'000'003}));
}

TEST_F(TweensTest, PunchesAndShakesReachTheirStrengthAndReturnToTheStart) {
    struct Range {
        float least = 0;
        float most = 0;
    };
    const auto run = [&](Tween tween) {
        Range range;
        while (tween) {
            frame.Run(0.001);
            range = {std::min(range.least, x), std::max(range.most, x)};
        }
        EXPECT_EQ(x, 0);
        return range;
    };
    const Range punch = run(tweens.Punch(X(), 0.35f, 0.3f, 5, 0.5f));
    EXPECT_NEAR(punch.most, 0.35f, 0.001f);
    EXPECT_LT(punch.least, -0.05f);
    EXPECT_GT(punch.least, -0.35f / 2);
    const Range shake = run(tweens.Shake(X(), 10, 0.5f, 14));
    EXPECT_LE(std::max(-shake.least, shake.most), 10);
    EXPECT_GT(shake.most - shake.least, 8);
}

TEST_F(TweensTest, EachKindOfEndCallsItsCallbacksOnce) {
    Lifetime other;
    const auto start = [&](std::string name) {
        return tweens.To(X(), 1, 1).OnComplete(Log("complete")).OnKill(Log("kill")).OnEnd(LogEnd(name));
    };
    start("a").Complete();
    EXPECT_EQ(x, 1);
    EXPECT_EQ(Take(), "complete a:completed ");

    start("b").Kill();
    EXPECT_EQ(Take(), "kill b:killed ");

    start("c").WhileActive();
    start("d");
    card.SetActive(false);
    EXPECT_EQ(Take(), "kill c:inactive ");
    frame.Run(0.1);
    start("e").WhileActive();  // the object is already inactive
    EXPECT_EQ(Take(), "");
    frame.Run(0.1);
    EXPECT_EQ(Take(), "kill e:inactive ");

    start("f").WhileActive(other);
    other.End();
    EXPECT_EQ(Take(), "kill f:gone ");
    card.End();
    EXPECT_EQ(Take(), "kill d:gone ");

    EXPECT_FALSE(start("too late"));
    frame.Run(5);
    EXPECT_EQ(Take(), "");
    EXPECT_EQ(tweens.Count(), 0u);
}

TEST_F(TweensTest, TweensCanBeKilledAndCompletedByLifetimeAndName) {
    Lifetime other;
    const auto start = [&](Lifetime& life, std::string name) {
        return tweens.Run(life, 0.0f, 1.0f, 1, [](float) {}).Named("glow").OnEnd(LogEnd(std::move(name)));
    };
    start(card, "a");
    start(other, "b").Named("move");
    tweens.NewSequence(other).Append(start(card, "c")).Append(start(other, "d")).OnEnd(LogEnd("sequence"));
    tweens.Kill(card);
    EXPECT_EQ(Take(), "a:killed c:killed ");
    tweens.Complete("move");
    EXPECT_EQ(Take(), "b:completed ");
    tweens.Complete(other);
    EXPECT_EQ(Take(), "d:completed sequence:completed ");
}

TEST_F(TweensTest, CallbacksMayStartAndEndTweens) {
    Tween second, third;
    const auto run = [&](std::string name) {
        return tweens.Run(card, 0.0f, 1.0f, 0.1f, [](float) {}).OnEnd(LogEnd(std::move(name)));
    };
    run("first").OnComplete([&] {
        second.Kill();
        third.Complete();
        run("born").OnUpdate(Log("moves"));
    });
    second = run("second");
    third = run("third").Delayed(10);
    frame.Run(0.1);
    EXPECT_EQ(Take(), "first:completed second:killed third:completed ");
    frame.Run(0.1);
    EXPECT_EQ(Take(), "moves born:completed ");

    Tween self;
    self = run("self").OnUpdate([&] {
        self.Kill();
        self.Kill();
        self.Complete();
    });
    Tween impatient;
    impatient = run("impatient").OnUpdate([&] { impatient.Complete(); });
    run("later").OnStart([&] { tweens.KillAll(); });
    run("last");
    frame.Run(0.05);
    EXPECT_EQ(Take(), "self:killed impatient:completed later:killed last:killed ");
    EXPECT_EQ(tweens.Count(), 0u);
}

TEST_F(TweensTest, WhenACallbackDestroysTheTargetTheRemainingCallbacksCanStillUseIt) {
    // `coin.reset()` destroys `life` first. The destructor of `life` runs the remaining callbacks, so they can still
    // use `touched`.
    struct Coin {
        int touched = 0;
        Lifetime life;
    };
    auto coin = std::make_unique<Coin>();
    Coin& its = *coin;
    const auto touch = [&] {
        ++its.touched;
        log += "touch ";
    };
    tweens.Run(its.life, 0.0f, 1.0f, 0.1f, [&its](float) { ++its.touched; })
        .OnComplete([&] { coin.reset(); })
        .OnComplete(touch)
        .OnEnd([&](Ending how) {
            touch();
            LogEnd("fly")(how);
        });
    tweens.Run(its.life, 0.0f, 1.0f, 0.1f, [&its](float) { ++its.touched; }).OnKill(touch);
    frame.Run(0.1);
    EXPECT_EQ(coin, nullptr);
    EXPECT_EQ(Take(), "touch touch fly:completed touch ");
}

TEST_F(TweensTest, ACallbackMayDestroyTheTweensInstance) {
    tweens.Call(card, 0.1f, [&] { player.reset(); }).OnEnd(LogEnd("first"));
    tweens.To(X(), 1, 1).OnEnd(LogEnd("second"));
    frame.Run(0.2);
    EXPECT_EQ(Take(), "second:killed first:completed ");
    frame.Run(0.2);
}

TEST_F(TweensTest, ACallbackThatThrowsEndsOnlyItsOwnTween) {
    const auto fail = [] { throw std::runtime_error("broken"); };
    const auto kept = std::make_shared<int>();
    tweens.To(X(), 1, 1).OnUpdate(fail).OnEnd(LogEnd("moving"));
    tweens.Call(card, 0, fail).OnEnd([this, kept](Ending how) { LogEnd("at its end")(how); });
    tweens.To(X(), 1, 0.1f).OnEnd(LogEnd("other"));
    frame.Run(0.1);
    EXPECT_EQ(Take(), "error moving:killed error at its end:completed other:completed ");
    EXPECT_EQ(kept.use_count(), 1) << "tweens that have ended free their callbacks";
}

TEST_F(TweensTest, TheTimeScaleTheSpeedAndPausesAffectATween) {
    float real = 0;
    frame.SetTimeScale(0);
    Tween tween = tweens.To(X(), 8, 8).Eased(Ease::Linear);
    tweens.Run(card, 0.0f, 8.0f, 8, [&](float at) { real = at; }).Eased(Ease::Linear).Unscaled();
    frame.Run(1);
    EXPECT_EQ(x, 0);
    EXPECT_EQ(real, 1);
    frame.SetTimeScale(1);
    frame.Run(1);
    EXPECT_EQ(x, 1);
    tween.AtSpeed(2);
    frame.Run(1);
    EXPECT_EQ(x, 3);
    tween.Pause();
    frame.Run(1);
    EXPECT_EQ(x, 3);
    tween.Play();
    frame.Run(2.5);
    EXPECT_EQ(x, 8);
    EXPECT_FALSE(tween);
}

TEST_F(TweensTest, AReusableTweenStaysAtItsEndUntilItIsRestartedOrKilled) {
    x = 1;
    Tween tween = tweens.To(X(), 2, 1).Reusable().OnComplete(Log("arrived")).OnKill(Log("killed")).OnEnd(LogEnd("end"));
    frame.Run(1);
    EXPECT_TRUE(tween.IsComplete());
    EXPECT_FALSE(tween.IsPlaying());
    frame.Run(1);
    tween.Restart();
    EXPECT_EQ(x, 1);
    frame.Run(1);
    EXPECT_EQ(x, 2);
    EXPECT_EQ(Take(), "arrived arrived ");
    tween.Kill();
    EXPECT_EQ(Take(), "killed end:killed ");
}

TEST_F(TweensTest, AWaitReturnsHowTheTweenEndedAndCancellingTheWaitCanEndTheTween) {
    const auto wait = [&](Tween tween, CancellationToken token, IfCancelled ifCancelled) -> Task<> {
        LogEnd("waited")(co_await tween.Ended(token, ifCancelled));
    };
    TaskScope scope(errors);
    scope.Run(wait(tweens.To(X(), 1, 1), {}, IfCancelled::Kill));
    frame.Run(1);
    EXPECT_EQ(Take(), "waited:completed ");
    scope.Run(wait(tweens.To(X(), 1, 1).Named("one"), {}, IfCancelled::Kill));
    tweens.Kill("one");
    EXPECT_EQ(Take(), "waited:killed ");
    scope.Run(wait({}, {}, IfCancelled::Kill));
    EXPECT_EQ(Take(), "waited:completed ");

    for (const auto& [ifCancelled, expected] : {std::pair{IfCancelled::Kill, "tween:killed "},
                                                {IfCancelled::Complete, "tween:completed "},
                                                {IfCancelled::Continue, ""}}) {
        CancellationSource source;
        Task<> cancelled = wait(tweens.To(X(), 1, 1).OnEnd(LogEnd("tween")), source.Token(), ifCancelled);
        source.Cancel();
        EXPECT_EQ(cancelled.Status(), TaskStatus::Cancelled);
        EXPECT_EQ(Take(), expected);
        Task<> ended = wait(tweens.To(X(), 1, 1).OnEnd(LogEnd("tween")), {}, ifCancelled);
        ended.End();
        EXPECT_EQ(Take(), expected);
        tweens.KillAll();
        Take();
    }
}

struct SequenceTest : TweensTest {
    Tween Move(float to, float seconds, std::string name = {}) {
        Tween tween = tweens.To(X(), to, seconds).Eased(Ease::Linear);
        return name.empty() ? tween : tween.OnEnd(LogEnd(name));
    }
};

TEST_F(SequenceTest, TweensAndCallbacksRunAtTheirTimes) {
    tweens.NewSequence(card)
        .Append(Move(1, 0.1f))
        .Call(Log("one"))
        .Append(Move(2, 0.2f))
        .Join(tweens.Call(card, 0.1f, Log("joined")))
        .Wait(0.3f)
        .Call(Log("end"))
        .CallAt(0.2f, Log("inserted"))
        .Insert(0.9f, tweens.Call(card, 0, Log("beyond")))
        .OnComplete(Log("complete"));
    std::string seen;
    for (int i = 1; i <= 9; ++i) {
        frame.Run(0.1);
        seen += std::to_string(i) + ":" + Take();
    }
    EXPECT_EQ(seen, "1:one 2:joined inserted 3:4:5:6:end 7:8:9:beyond complete ");
    EXPECT_EQ(x, 2);
}

TEST_F(SequenceTest, CompletingASequenceRunsEverythingInOrder) {
    Sequence sequence = tweens.NewSequence(card);
    sequence.Insert(0.5f, Move(10, 0.5f, "b").OnStart([&] { EXPECT_EQ(x, 3); }));
    sequence.Insert(0, Move(3, 0.5f, "a"));
    sequence.CallAt(0.25f, [&] { log += "x=" + std::to_string(x) + ' '; });
    sequence.CallAt(1, Log("last")).OnEnd(LogEnd("all"));
    frame.Run(0);
    sequence.Complete();
    EXPECT_EQ(Take(), "x=1.500000 a:completed b:completed last all:completed ");
    EXPECT_EQ(x, 10);
    EXPECT_FALSE(sequence);
}

TEST_F(SequenceTest, ALoopRepeatsTheTweensAndCallbacksOfASequence) {
    x = 1;
    Sequence restart = tweens.NewSequence(card);
    restart.Call(Log("a")).Append(Move(3, 0.1f, "move")).Call(Log("b")).Wait(0.1f).Looped(2).OnRound(Log("round"));
    frame.Run(0.15);
    EXPECT_EQ(Take(), "a move:completed b ");
    frame.Run(0.1);
    EXPECT_EQ(Take(), "round a ");
    EXPECT_FLOAT_EQ(x, 2);
    restart.Kill();
    EXPECT_EQ(Take(), "move:killed ");

    x = 1;
    tweens.NewSequence(card)
        .Append(Move(2, 0.1f))
        .Call(Log("mid"))
        .Append(Move(3, 0.1f))
        .Call(Log("turn"))
        .Looped(2, Loop::Yoyo)
        .OnComplete(Log("done"));
    frame.Run(0.3);
    EXPECT_FLOAT_EQ(x, 2);
    frame.Run(0.1);
    EXPECT_EQ(x, 1);
    EXPECT_EQ(Take(), "mid turn mid done ");

    x = 0;
    Tween spin = tweens.NewSequence(card).Append(Move(-360, 1)).Looped(Forever, Loop::Onward);
    frame.Run(2.5);
    EXPECT_FLOAT_EQ(x, -900);
    spin.Complete();
    EXPECT_FLOAT_EQ(x, -1080);
    EXPECT_FALSE(spin);
}

TEST_F(SequenceTest, ManyRoundsCanRunInOneFrame) {
    int calls = 0;
    Tween endless = tweens.NewSequence(card).Wait(0.01f).Call([&] { ++calls; }).Looped(Forever);
    frame.Run(1.005);
    EXPECT_EQ(calls, 100);
    endless.Kill();
    tweens.NewSequence(card).Call([&] { ++calls; }).Looped(Forever);  // must not hang
    frame.Run(1);
    EXPECT_EQ(calls, 101);
}

TEST_F(SequenceTest, ADestroyedTargetEndsOnlyItsTweenButKillEndsTheWholeSequence) {
    Lifetime other;
    Sequence sequence = tweens.NewSequence(card);
    sequence.Append(Move(1, 0.1f, "a"))
        .Append(tweens.Run(other, 0.0f, 1.0f, 0.1f, [&](float) { log += "touched "; }).OnEnd(LogEnd("b")))
        .Append(Move(2, 0.1f, "c"))
        .Append(Move(3, 0.1f, "d"))
        .OnEnd(LogEnd("all"));
    other.End();
    EXPECT_EQ(Take(), "b:gone ");
    frame.Run(0.25);
    EXPECT_FLOAT_EQ(x, 1.5f);
    sequence.Kill();
    EXPECT_EQ(Take(), "a:completed c:killed d:killed all:killed ");
}

TEST_F(SequenceTest, CallbacksMayCompleteOrRestartTheirSequence) {
    Sequence sequence = tweens.NewSequence(card);
    sequence.Append(Move(1, 0.1f))
        .Call([&] {
            sequence.Complete();
            log += "after ";
        })
        .Append(Move(2, 0.1f, "b"))
        .Call(Log("end"))
        .OnEnd(LogEnd("all"));
    frame.Run(0.1);
    EXPECT_EQ(Take(), "b:completed end all:completed after ");
    EXPECT_EQ(x, 2);

    int starts = 0;
    x = 0;
    sequence = tweens.NewSequence(card);
    sequence.Append(Move(1, 0.1f))
        .Call([&] {
            if (++starts == 1) sequence.Restart();
        })
        .Append(Move(2, 0.1f, "b"))
        .OnEnd(LogEnd("all"));
    frame.Run(0.15);
    EXPECT_EQ(x, 0);
    frame.Run(0.15);
    EXPECT_FLOAT_EQ(x, 1.5f);
    tweens.Call(card, 0, [&] { sequence.Kill(); });
    frame.Run(1);
    EXPECT_EQ(Take(), "b:completed all:completed ");
}

TEST_F(SequenceTest, NestedSequencesKeepTheirOwnSpeed) {
    Sequence inner = tweens.NewSequence(card);
    inner.Wait(0.1f).Call(Log("inner")).Wait(0.1f).AtSpeed(2).Looped(2);
    EXPECT_FLOAT_EQ(inner.Length(), 0.2f);
    Sequence outer = tweens.NewSequence(card).Wait(0.1f).Append(inner).Call(Log("outer"));
    EXPECT_FLOAT_EQ(outer.Length(), 0.3f);
    outer.Looped(2);
    std::string seen;
    for (int i = 0; i < 12; ++i) {
        frame.Run(0.05);
        seen += '|' + Take();
    }
    EXPECT_EQ(seen, "|||inner ||inner |outer |||inner ||inner |outer ");
}

}
}
