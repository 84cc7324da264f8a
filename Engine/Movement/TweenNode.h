#pragma once

#include "Engine/Movement/Path.h"
#include "Engine/Movement/Tweens.h"

#include <cmath>
#include <optional>
#include <vector>

// What stands behind the handles. Only the tweens themselves include this.
namespace Engine::Movement {

// Times are sums of floats: what lies this close together counts as the same moment.
inline constexpr double Moment = 1e-6;

inline double ToMoment(double seconds) { return std::round(seconds / Moment) * Moment; }

// What a tween can tell. One happening may be several of these.
enum Happening : std::uint8_t { Started = 1, Updated = 2, RoundDone = 4, Completed = 8, Stopped = 16, Over = 32 };

// Everything about a tween that is fresh when its place is taken again.
struct TweenState {
    struct Listener {
        std::uint8_t happenings;
        std::function<void()> call;
    };

    // One tween of a sequence and the part of the sequence's time that it fills.
    struct Child {
        TweenNode* node;
        double begin;
        bool isRunning = false;
    };

    // The moments of a sequence in the order in which they come. What ends at a moment ends before anything else happens
    // then, so that a follower starts from where its forerunner arrived.
    struct Mark {
        enum class Kind : std::uint8_t { End, Begin, Whole, Call } kind;
        double time;
        std::size_t index;  // among the children or the calls
    };

    std::uint32_t born = 0;  // the pass of the player in which it was made: it moves from the next one on

    // Where it stands. `time` counts all rounds.
    double delayLeft = 0;
    double time = 0;
    int round = 0;
    bool isPlaying = true;
    bool hasBegun = false;    // since it was made or restarted
    bool knowsStart = false;  // of what it moves
    bool isComplete = false;
    bool hasEnded = false;  // for good

    // How it runs.
    double length = 0;  // of one round
    int rounds = 1;
    Loop loop = Loop::Restart;
    double delay = 0;
    float speed = 1;
    bool isUnscaled = false;
    bool isKept = false;
    bool isStartGiven = false;
    bool isRelative = false;
    bool isShortest = false;
    Axes axes = Axes::All;
    Name name;
    Easing easing;
    Motion motion;
    std::optional<Path> path;
    Lifetime* life = nullptr;      // of what it moves
    Lifetime* activity = nullptr;  // of what must stay active meanwhile

    // Those who hear of it; `nextTold` is the first who has not heard yet of what happened last.
    std::vector<Listener> listeners;
    std::size_t nextTold = 0;
    std::uint8_t happened = 0;
    Ending ending = Ending::Completed;

    // Only a sequence has these. `inner` is its place on the time line of one round, `next` the first mark ahead of it.
    bool isSequence = false;
    TweenNode* parent = nullptr;
    std::vector<Child> children;
    std::vector<std::function<void()>> calls;
    std::vector<Mark> marks;
    double inner = 0;
    std::size_t next = 0;
    double turnedAt = -1;  // where a yoyo turned last: what is called there has been called
    double lastAdded = 0;
};

struct TweenNode final : Link, TweenState {
    struct LifeTie final : Lifetime::Tie {
        explicit LifeTie(TweenNode& node) : node(node) {}
        void OnOver(Lifetime::Until which) override {
            node.Finish(which == Lifetime::Until::Inactive ? Ending::Inactive : Ending::Gone);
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

    void Tell(std::uint8_t happenings, Ending how = Ending::Completed);
    void TellTheRest();

    void Step(double delta);
    void Complete();
    void Restart();
    void Arrive();
    void Finish(Ending how);

    // Each of these may run callbacks, unless it is silent. They answer false when a callback has led the tween elsewhere
    // or to its end: then the work under way is out of date and has to stop.
    bool Begin(bool silent);
    bool Seek(double to, bool silent);
    bool Walk(double to, bool ahead, bool silent);
    bool Pass(const Mark& mark, bool ahead, bool silent);
    bool MoveRunning(double to, bool silent);

    // Every second round of a yoyo runs back along the time line.
    bool RunsBack() const { return loop == Loop::Yoyo && round % 2 != 0; }
    double OnTimeLine(double progress) const { return RunsBack() ? length - progress : progress; }
    void TurnRound(int by);
    void GoOnward(int by);
    void FindStart();
    void Write(double progress);
    Numbers PlaceAt(double part) const;
    void Put(Numbers place);

    void Nest(TweenNode& child, double at);
    void Add(Mark mark);

    TweenPlayer& player;
    std::uint32_t generation = 1;
    std::uint32_t move = 0;  // changes with every move, so that one which is interrupted by another notices
    LifeTie lifeTie{*this};
    LifeTie activityTie{*this};
    WaitList waits;
};

}
