#pragma once

#include "Engine/Movement/Path.h"
#include "Engine/Movement/Tweens.h"

#include <cmath>
#include <optional>
#include <vector>

// The implementation behind the `Tween` handles. Only the tweens' own files include this.
namespace Engine::Movement {

// Times are sums of floats and have rounding errors. Times with a smaller difference than this count as equal.
inline constexpr double Moment = 1e-6;

inline double ToMoment(double seconds) { return std::round(seconds / Moment) * Moment; }

// Bit flags, because a tween that ends reports two at once: `Over`, together with either `Completed` or `Stopped`.
enum TweenEvent : std::uint8_t { Started = 1, Updated = 2, RoundDone = 4, Completed = 8, Stopped = 16, Over = 32 };

// The state of a tween. It is reset soon after the tween has ended, which also destroys its callbacks.
struct TweenState {
    struct Listener {
        std::uint8_t events;
        std::function<void()> call;
    };

    struct Child {
        TweenNode* node;
        double begin;
        bool isRunning = false;
    };

    // An event on the timeline of a sequence: a tween ends or begins, a tween without length does both (Whole), or a
    // callback is called. Of several marks with the same time, the ends come first, so that the next tween starts from
    // the final values.
    struct Mark {
        enum class Kind : std::uint8_t { End, Begin, Whole, Call } kind;
        double time;
        std::size_t index;  // among the children or the calls
    };

    std::uint32_t createdInPass = 0;  // TweenPlayer::pass at its creation; the tween first moves in a later pass

    double delayLeft = 0;
    double time = 0;  // includes all rounds
    int round = 0;
    bool isPlaying = true;
    bool hasBegun = false;
    bool knowsStartValue = false;
    bool isComplete = false;
    bool hasEnded = false;  // for good; it can't be restarted

    double length = 0;  // of one round
    int rounds = 1;
    Loop loop = Loop::Restart;
    double delay = 0;
    float speed = 1;
    bool isUnscaled = false;
    bool isReusable = false;
    bool isStartGiven = false;
    bool isRelative = false;
    bool isShortest = false;
    Axes axes = Axes::All;
    Name name;
    Easing easing;
    Motion motion;
    std::optional<Path> path;
    Lifetime* life = nullptr;      // of the animated object
    Lifetime* activity = nullptr;  // of the object that must stay active

    // `nextNotified` is the index of the first listener that hasn't been called for `lastEvents` yet.
    std::vector<Listener> listeners;
    std::size_t nextNotified = 0;
    std::uint8_t lastEvents = 0;
    Ending ending = Ending::Completed;

    bool isSequence = false;
    TweenNode* parent = nullptr;
    std::vector<Child> children;
    std::vector<std::function<void()>> calls;
    std::vector<Mark> marks;
    double timelinePosition = 0;
    std::size_t nextMark = 0;
    // `timelinePosition` at the last turn of a yoyo. A callback exactly there is called once, not twice.
    double turnedAt = -1;
    double lastAdded = 0;
};

struct TweenNode final : Link, TweenState {
    struct LifeTie final : Lifetime::Tie {
        explicit LifeTie(TweenNode& node) : node(node) {}
        void OnOver(Lifetime::Until which) override {
            node.Finish(which == Lifetime::Until::Inactive ? Ending::Inactive : Ending::TargetDestroyed);
        }
        TweenNode& node;
    };

    explicit TweenNode(TweenPlayer& player) : player(player) {}

    static TweenNode* Of(const Tween& tween) {
        TweenNode* node = tween.m_node;
        return node && node->generation == tween.m_generation && !node->hasEnded ? node : nullptr;
    }
    Tween Handle() { return Tween(this, generation); }
    bool IsEndless() const { return rounds == Forever; }
    double Total() const { return length * rounds; }

    void Notify(std::uint8_t happenings, Ending how = Ending::Completed);
    void NotifyRemaining();

    void Step(double delta);
    void Complete();
    void Restart();
    void ReachEnd();
    void Finish(Ending how);

    // These functions may run callbacks, unless `silent` is true. They return false if the tween has ended or a
    // callback has moved it to another time. The caller must then stop what it is doing.
    bool Begin(bool silent);
    bool Seek(double to, bool silent);
    bool MoveAlongTimeline(double to, bool ahead, bool silent);
    bool ProcessMark(const Mark& mark, bool ahead, bool silent);
    bool MoveRunning(double to, bool silent);

    bool RunsBackwards() const { return loop == Loop::Yoyo && round % 2 != 0; }
    double ToTimeline(double progress) const { return RunsBackwards() ? length - progress : progress; }
    void ChangeRound(int by);
    void ShiftChildValues(int by);
    void ReadStartValue();
    void Write(double progress);
    Numbers ValueAt(double part) const;
    void Put(Numbers place);

    void AddChild(TweenNode& child, double at);
    void Add(Mark mark);

    TweenPlayer& player;
    std::uint32_t generation = 1;
    std::uint32_t move = 0;  // incremented with every move, so that a move can notice that another one has interrupted it
    LifeTie lifeTie{*this};
    LifeTie activityTie{*this};
    WaitList waits;
};

}
