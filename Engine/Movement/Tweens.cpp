#include "Engine/Movement/Tweens.h"

#include "Engine/Frame/Frame.h"
#include "Engine/Movement/Path.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <deque>
#include <exception>
#include <numbers>
#include <optional>
#include <utility>

namespace Engine::Movement {

namespace {

// Times are sums of floats: what lies this close together counts as the same moment.
constexpr double Moment = 1e-6;

double ToMoment(double seconds) { return std::round(seconds / Moment) * Moment; }

// What a tween can tell. One happening may be several of these.
enum Happening : std::uint8_t { Started = 1, Updated = 2, RoundDone = 4, Completed = 8, Stopped = 16, Over = 32 };

// The number of swings that fit: one out and one back at least.
int Swings(float vibrato, double seconds) { return std::max(2, static_cast<int>(std::lround(vibrato * seconds))); }

// Full strength at the first peak of the swings, then fading evenly to nothing.
double PunchAt(double part, int swings, float elasticity) {
    const double peak = 0.5 / swings;
    const double strength = part <= peak ? 1 : (1 - part) / (1 - peak);
    const double swing = std::sin(std::numbers::pi * swings * part) * strength;
    return swing < 0 ? swing * elasticity : swing;
}

// From 0 to 1, always the same for the same numbers.
double Chance(std::uint32_t seed, std::uint32_t number) {
    std::uint32_t mixed = seed * 0x9E3779B1u ^ number * 0x85EBCA77u;
    mixed = (mixed ^ mixed >> 15) * 0x2C1B3C6Du;
    mixed = (mixed ^ mixed >> 12) * 0x297A2D39u;
    return (mixed ^ mixed >> 15) / 4294967295.0;
}

// One axis of a shake, from -1 to 1. It visits as many points as there are swings and rests in the middle at both ends.
double ShakeAt(double part, int swings, float randomness, bool fades, std::uint32_t seed) {
    const auto point = [&](int index) {
        if (index == 0 || index > swings) return 0.0;
        const auto number = static_cast<std::uint32_t>(index) * 2;
        const double disorder = randomness / 180;
        const double size = 1 - disorder * Chance(seed, number) / 2;
        const bool isOtherWay = (index % 2 != 0) == (Chance(seed, number + 1) < disorder / 2);
        return (isOtherWay ? -size : size) * (fades ? 1 - (index - 1.0) / swings : 1);
    };
    const double way = part * (swings + 1);
    const int last = static_cast<int>(way);
    return std::lerp(point(last), point(last + 1), Evaluate(Ease::InOutSine, static_cast<float>(way - last)));
}

} // namespace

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
        std::size_t index; // among the children or the calls
    };

    std::uint32_t born = 0; // the pass of the player in which it was made: it moves from the next one on

    // Where it stands. `time` counts all rounds.
    double delayLeft = 0;
    double time = 0;
    int round = 0;
    bool isPlaying = true;
    bool hasBegun = false;   // since it was made or restarted
    bool knowsStart = false; // of what it moves
    bool isComplete = false;
    bool hasEnded = false; // for good

    // How it runs.
    double length = 0; // of one round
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
    Lifetime* life = nullptr;     // of what it moves
    Lifetime* activity = nullptr; // of what must stay active meanwhile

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
    double turnedAt = -1; // where a yoyo turned last: what is called there has been called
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

    explicit TweenNode(Tweens::Player& player) : player(player) {}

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

    Tweens::Player& player;
    std::uint32_t generation = 1;
    std::uint32_t move = 0; // changes with every move, so that one which is interrupted by another notices
    LifeTie lifeTie{*this};
    LifeTie activityTie{*this};
    WaitList waits;
};

// The tweens themselves. It lives on until the last of its own calls has returned, even when one of them destroys the
// `Tweens` that it belongs to.
struct Tweens::Player {
    // While work is under way nothing is taken out of the lists: what has ended is only marked, and buried when the
    // outermost work is done.
    class Work {
    public:
        explicit Work(Player& player) : m_player(player) { ++player.works; }
        ~Work() {
            if (m_player.works == 1) m_player.BuryEnded();
            if (--m_player.works == 0 && m_player.isClosed) delete &m_player;
        }

    private:
        Player& m_player;
    };

    explicit Player(Frame& frame);

    TweenNode* Make(Lifetime& life);
    void Move(Link& list, double delta, double unscaledDelta);
    void Close();
    void BuryEnded();

    // For every tween that is there as the walk begins, those in sequences included.
    template <typename Do>
    void ForEach(Do what) {
        const Work work(*this);
        const std::uint32_t now = ++pass;
        for (Link* list : {&atUpdate, &atLateUpdate}) {
            for (Link* link = list->Next(); link != list; link = link->Next()) {
                auto& node = static_cast<TweenNode&>(*link);
                if (node.born < now) Visit(node, what);
            }
        }
    }

    template <typename Do>
    static void Visit(TweenNode& node, Do& what) {
        if (!node.hasEnded) what(node);
        for (std::size_t i = 0; i < node.children.size(); ++i) Visit(*node.children[i].node, what);
    }

    const ErrorReporter& errors;
    std::deque<TweenNode> nodes;
    std::vector<TweenNode*> free;
    std::vector<TweenNode*> ended;
    Link atUpdate;
    Link atLateUpdate;
    std::uint32_t pass = 0;
    std::uint32_t made = 0;
    int works = 0;
    bool isClosed = false;
    Subscription update;
    Subscription lateUpdate;
};

void TweenNode::Tell(std::uint8_t happenings, Ending how) {
    TellTheRest();
    happened = happenings;
    ending = how;
    nextTold = 0;
    TellTheRest();
}

// A callback may make something else happen, which is told at once: then those who were still to hear of the first
// matter hear of it before. So nobody is called after the owner has ended.
void TweenNode::TellTheRest() {
    while (nextTold < listeners.size()) {
        const std::size_t index = nextTold++;
        if (!(listeners[index].happenings & happened)) continue;
        // The list may grow meanwhile, and the callback must not move while it runs.
        auto call = std::move(listeners[index].call);
        call();
        listeners[index].call = std::move(call);
    }
    if (!(happened & (Completed | Stopped))) return;
    while (auto* place = static_cast<TweenWait::Place*>(waits.First())) {
        place->Leave();
        place->ending = ending;
        place->isWaiting = false;
        place->waiter.resume();
    }
}

void TweenNode::Step(double delta) {
    delta *= speed;
    if (delayLeft > 0) {
        delayLeft -= delta;
        if (delayLeft > Moment) return;
        delta = std::max(0.0, -delayLeft);
        delayLeft = 0;
    }
    if (!Begin(false)) return;
    const bool arrives = !IsEndless() && time + delta > Total() - Moment;
    if (!Seek(arrives ? Total() : time + delta, false)) return;
    const std::uint32_t now = move;
    Tell(Updated);
    if (now == move && arrives) Arrive();
}

void TweenNode::Complete() {
    if (isComplete) return;
    const Tweens::Player::Work work(player);
    delayLeft = 0;
    if (!Begin(false)) return;
    const int wanted = std::exchange(rounds, IsEndless() ? round + 1 : rounds);
    if (Seek(Total(), false)) {
        const std::uint32_t now = move;
        Tell(Updated);
        if (now == move) Arrive();
    }
    rounds = wanted;
}

void TweenNode::Restart() {
    if (parent) return;
    const Tweens::Player::Work work(player);
    ++move;
    if (isSequence) {
        if (loop == Loop::Onward) GoOnward(-round);
        Walk(0, false, true);
    }
    round = 0;
    if (!isSequence && knowsStart) Write(-1);
    time = 0;
    turnedAt = -1;
    delayLeft = delay;
    hasBegun = isComplete = false;
    isPlaying = true;
}

// Has come to its end by itself, or by a jump.
void TweenNode::Arrive() {
    if (!isKept || parent) return Finish(Ending::Completed);
    isPlaying = false;
    isComplete = true;
    Tell(Completed);
}

void TweenNode::Finish(Ending how) {
    if (hasEnded) return TellTheRest();
    const Tweens::Player::Work work(player);
    hasEnded = true;
    ++move;
    for (std::size_t i = 0; i < children.size(); ++i) children[i].node->Finish(how);
    // One that its sequence has passed has told its end already.
    if (!parent || !isComplete) Tell((how == Ending::Completed ? Completed : Stopped) | Over, how);
    lifeTie.Untie();
    activityTie.Untie();
    if (!parent) player.ended.push_back(this);
}

bool TweenNode::Begin(bool silent) {
    if (hasBegun) return true;
    if (activity && !activity->IsActive()) {
        Finish(Ending::Inactive);
        return false;
    }
    hasBegun = true;
    if (!knowsStart) FindStart();
    const std::uint32_t now = move;
    if (!silent) Tell(Started);
    return now == move;
}

// Moves to a time that counts all rounds; to before 0 for the very start.
bool TweenNode::Seek(double to, bool silent) {
    const std::uint32_t now = ++move;
    const bool ahead = to >= std::exchange(time, to);

    int target = rounds - 1;
    if (length > Moment) {
        const double passed = std::floor((to + Moment) / length);
        target = static_cast<int>(std::max(0.0, IsEndless() ? passed : std::min<double>(passed, target)));
    } else if (IsEndless() || !ahead) {
        target = ahead ? round : 0;
    }
    const double progress = length > Moment ? std::clamp(to - target * length, 0.0, length) : to;

    if (!isSequence) {
        const int rest = target - std::exchange(round, target);
        Write(progress);
        for (int i = 0; i < rest && now == move && !silent; ++i) Tell(RoundDone);
        return now == move;
    }
    while (round != target) {
        const bool up = target > round;
        if (!Walk(OnTimeLine(up ? length : 0), up != RunsBack(), silent)) return false;
        if (up && !silent) Tell(RoundDone);
        if (now != move) return false;
        TurnRound(up ? 1 : -1);
    }
    return Walk(OnTimeLine(std::clamp(progress, 0.0, length)), ahead != RunsBack(), silent);
}

// Along the time line of a sequence, ahead or back, past every mark on the way.
bool TweenNode::Walk(double to, bool ahead, bool silent) {
    while (ahead ? next < marks.size() && marks[next].time <= to + Moment
                 : next > 0 && marks[next - 1].time >= to - Moment) {
        const Mark mark = marks[ahead ? next : next - 1];
        if (!MoveRunning(mark.time, silent)) return false;
        ahead ? ++next : --next;
        if (!Pass(mark, ahead, silent)) return false;
    }
    return MoveRunning(to, silent);
}

// Whoever walks silently jumps over a whole round: what runs in between need not be seen.
bool TweenNode::MoveRunning(double to, bool silent) {
    if (std::exchange(inner, to) == to || silent) return true;
    const std::uint32_t now = move;
    for (std::size_t i = 0; i < children.size(); ++i) {
        if (!children[i].isRunning) continue;
        TweenNode& child = *children[i].node;
        if (!child.hasEnded && child.Seek((to - children[i].begin) * child.speed, false)) child.Tell(Updated);
        if (now != move) return false;
    }
    return true;
}

bool TweenNode::Pass(const Mark& mark, bool ahead, bool silent) {
    const std::uint32_t now = move;
    if (mark.kind == Mark::Kind::Call) {
        if (!silent && std::abs(mark.time - turnedAt) > Moment) calls[mark.index]();
        return now == move;
    }

    TweenNode& child = *children[mark.index].node;
    if (child.hasEnded) return true;
    children[mark.index].isRunning = mark.kind == (ahead ? Mark::Kind::Begin : Mark::Kind::End);
    if (!ahead) {
        if (mark.kind != Mark::Kind::End && child.hasBegun) child.Seek(-1, silent);
        if (silent) child.isComplete = false; // the way back to a new start
        return now == move;
    }
    if (mark.kind != Mark::Kind::End) {
        child.isComplete = false;
        if (!child.Begin(silent)) return now == move;
    }
    if (mark.kind == Mark::Kind::Begin) {
        child.Seek(0, silent);
    } else if (child.Seek(child.Total(), silent)) {
        child.isComplete = true;
        if (!silent) child.Tell(Completed | Over);
    }
    return now == move;
}

void TweenNode::TurnRound(int by) {
    switch (loop) {
        case Loop::Restart: Walk(by > 0 ? 0 : length, by < 0, true); break;
        case Loop::Yoyo: turnedAt = inner; break;
        case Loop::Onward: GoOnward(by); break;
    }
    round += by;
}

// Every movement of the sequence starts from where it ended, as often as `by` says.
void TweenNode::GoOnward(int by) {
    for (const Child& child : children) {
        TweenNode& node = *child.node;
        if (node.isSequence) {
            node.GoOnward(by);
        } else if (node.knowsStart) {
            for (std::size_t i = 0; i < node.motion.from.size(); ++i) {
                const double way = (node.motion.to[i] - node.motion.from[i]) * by;
                node.motion.from[i] += way;
                node.motion.to[i] += way;
            }
        }
        node.time = 0;
        node.round = 0;
        node.isComplete = false;
    }
    for (Child& child : children) child.isRunning = false;
    inner = by > 0 ? 0 : length;
    next = by > 0 ? 0 : marks.size();
}

void TweenNode::FindStart() {
    knowsStart = true;
    if (motion.read && !isStartGiven) motion.from = motion.read();
    if (motion.kind != Motion::Kind::Straight) return;

    const auto aim = [&](Numbers& at) {
        for (std::size_t i = 0; i < at.size(); ++i) {
            if (isRelative) at[i] += motion.from[i];
            if (isShortest) at[i] = motion.from[i] + std::remainder(at[i] - motion.from[i], 360);
        }
    };
    aim(motion.to);
    if (motion.path.empty()) return;
    for (Numbers& point : motion.path) aim(point);
    motion.path.insert(motion.path.begin(), motion.from);
    path.emplace(std::move(motion.path));
}

void TweenNode::Write(double progress) {
    if (!motion.write) return;
    double part = length > Moment ? std::clamp(progress / length, 0.0, 1.0) : progress < 0 ? 0 : 1;
    if (RunsBack()) part = 1 - part;
    Put(PlaceAt(part));
}

void TweenNode::Put(Numbers place) {
    if (axes != Axes::All && motion.read) {
        const Numbers present = motion.read();
        for (std::size_t i = 0; i < place.size(); ++i) {
            if (!(static_cast<int>(axes) >> i & 1)) place[i] = present[i];
        }
    }
    motion.write(place);
}

Numbers TweenNode::PlaceAt(double part) const {
    using Kind = Motion::Kind;
    if (path) return path->At(easing.At(static_cast<float>(part)));

    Numbers place = motion.from;
    const int swings = Swings(motion.vibrato, length);
    for (std::size_t i = 0; i < place.size(); ++i) {
        switch (motion.kind) {
            case Kind::Straight: {
                const double way = easing.At(static_cast<float>(part)) + (loop == Loop::Onward ? round : 0);
                place[i] += (motion.to[i] - motion.from[i]) * way;
                break;
            }
            case Kind::Punch: place[i] += motion.to[i] * PunchAt(part, swings, motion.elasticity); break;
            case Kind::Shake:
                place[i] += motion.to[i] * ShakeAt(part, swings, motion.randomness, motion.fades,
                                                   motion.seed + static_cast<std::uint32_t>(i));
                break;
        }
    }
    return place;
}

void TweenNode::Nest(TweenNode& child, double at) {
    assert(isSequence && "only a sequence can hold tweens");
    assert(!hasBegun && !parent && "a sequence is complete before it runs");
    assert(!child.hasBegun && !child.parent && "a tween enters a sequence before it runs, and only one");
    assert(child.speed > 0 && !child.IsEndless() && "nothing in a sequence can go on for ever; loop the sequence");

    child.Unlink();
    child.parent = this;
    const double begin = ToMoment(at + child.delay / child.speed);
    const double end = ToMoment(begin + child.Total() / child.speed);
    const std::size_t index = children.size();
    children.push_back({&child, begin});
    if (end > begin) {
        Add({Mark::Kind::Begin, begin, index});
        Add({Mark::Kind::End, end, index});
    } else {
        Add({Mark::Kind::Whole, begin, index});
    }
    lastAdded = at;
}

void TweenNode::Add(Mark mark) {
    const auto isEarlier = [](const Mark& a, const Mark& b) {
        return a.time != b.time ? a.time < b.time : a.kind == Mark::Kind::End && b.kind != Mark::Kind::End;
    };
    marks.insert(std::ranges::upper_bound(marks, mark, isEarlier), mark);
    length = std::max(length, mark.time);
}

Tweens::Player::Player(Frame& frame)
    : errors(frame.Errors()),
      update(frame.OnPhase(FramePhase::Update,
                           [this, &frame] { Move(atUpdate, frame.Delta(), frame.Delta(TimeKind::Unscaled)); })),
      lateUpdate(frame.OnPhase(FramePhase::LateUpdate, [this, &frame] {
          Move(atLateUpdate, frame.Delta(), frame.Delta(TimeKind::Unscaled));
      })) {}

TweenNode* Tweens::Player::Make(Lifetime& life) {
    // For something that has ended, or when everything ends, there is nothing to begin any more.
    if (isClosed || life.HasEnded()) return nullptr;
    if (free.empty()) free.push_back(&nodes.emplace_back(*this));
    TweenNode* node = free.back();
    free.pop_back();
    node->born = pass;
    node->life = &life;
    node->lifeTie.TieTo(life, Lifetime::Until::Ended);
    node->PutBefore(atUpdate);
    return node;
}

void Tweens::Player::Move(Link& list, double delta, double unscaledDelta) {
    const Work work(*this);
    const std::uint32_t now = ++pass;
    for (Link* link = list.Next(); link != &list; link = link->Next()) {
        auto& node = static_cast<TweenNode&>(*link);
        if (!node.isPlaying || node.hasEnded || node.born >= now) continue;
        try {
            node.Step(node.isUnscaled ? unscaledDelta : delta);
        } catch (...) {
            errors.Report(std::current_exception());
            node.Finish(Ending::Killed);
        }
    }
}

void Tweens::Player::Close() {
    const Work work(*this);
    isClosed = true;
    ForEach([](TweenNode& node) { node.Finish(Ending::Killed); });
    update.End();
    lateUpdate.End();
}

void Tweens::Player::BuryEnded() {
    // What a callback held on to may end further tweens as it goes.
    while (!ended.empty()) {
        TweenNode& node = *ended.back();
        ended.pop_back();
        for (const TweenState::Child& child : node.children) ended.push_back(child.node);
        node.Unlink();
        ++node.generation;
        const TweenState old = std::exchange(static_cast<TweenState&>(node), {});
        free.push_back(&node);
    }
}

Tweens::Tweens(Frame& frame) : m_player(new Player(frame)) {}
Tweens::~Tweens() { m_player->Close(); }

Tween Tweens::Start(Lifetime& life, Motion motion, float seconds) {
    TweenNode* node = m_player->Make(life);
    if (!node) return {};
    node->motion = std::move(motion);
    node->motion.seed = ++m_player->made * 4;
    node->length = std::max(0.0f, seconds);
    return node->Handle();
}

Tween Tweens::Call(Lifetime& life, float seconds, std::function<void()> callback) {
    return Start(life, {}, 0).Delayed(seconds).OnComplete(std::move(callback));
}

Sequence Tweens::NewSequence(Lifetime& life) {
    TweenNode* node = m_player->Make(life);
    if (!node) return {};
    node->isSequence = true;
    return Sequence(node->Handle());
}

void Tweens::Kill(const Lifetime& life) {
    m_player->ForEach([&](TweenNode& node) {
        if (node.life == &life) node.Finish(Ending::Killed);
    });
}

void Tweens::Complete(const Lifetime& life) {
    m_player->ForEach([&](TweenNode& node) {
        if (node.life == &life) node.Complete();
    });
}

void Tweens::Kill(Name name) {
    m_player->ForEach([&](TweenNode& node) {
        if (node.name == name) node.Finish(Ending::Killed);
    });
}

void Tweens::Complete(Name name) {
    m_player->ForEach([&](TweenNode& node) {
        if (node.name == name) node.Complete();
    });
}

void Tweens::KillAll() {
    m_player->ForEach([](TweenNode& node) { node.Finish(Ending::Killed); });
}

std::size_t Tweens::Count() const {
    std::size_t count = 0;
    m_player->ForEach([&](TweenNode& node) { count += node.parent == nullptr; });
    return count;
}

bool Tween::IsAlive() const { return TweenNode::Of(*this) != nullptr; }

bool Tween::IsPlaying() const {
    const TweenNode* node = TweenNode::Of(*this);
    return node && node->isPlaying;
}

bool Tween::IsComplete() const {
    const TweenNode* node = TweenNode::Of(*this);
    return node && node->isComplete;
}

float Tween::Length() const {
    const TweenNode* node = TweenNode::Of(*this);
    if (!node) return 0;
    return node->IsEndless() ? std::numeric_limits<float>::infinity() : static_cast<float>(node->Total() / node->speed);
}

void Tween::Kill() {
    if (TweenNode* node = TweenNode::Of(*this)) node->Finish(Ending::Killed);
}

void Tween::Complete() {
    if (TweenNode* node = TweenNode::Of(*this)) node->Complete();
}

void Tween::Pause() {
    if (TweenNode* node = TweenNode::Of(*this)) node->isPlaying = false;
}

void Tween::Play() {
    TweenNode* node = TweenNode::Of(*this);
    if (node && !node->isComplete) node->isPlaying = true;
}

void Tween::Restart() {
    if (TweenNode* node = TweenNode::Of(*this)) node->Restart();
}

Tween Tween::Eased(Easing easing) {
    if (TweenNode* node = TweenNode::Of(*this)) {
        assert(!node->isSequence && "the tweens of a sequence have eases, the whole has none");
        node->easing = std::move(easing);
    }
    return *this;
}

Tween Tween::Delayed(float seconds) {
    if (TweenNode* node = TweenNode::Of(*this)) node->delay = node->delayLeft = std::max(0.0f, seconds);
    return *this;
}

Tween Tween::Looped(int rounds, Loop loop) {
    if (TweenNode* node = TweenNode::Of(*this)) {
        node->rounds = rounds == Forever ? Forever : std::max(1, rounds);
        node->loop = loop;
    }
    return *this;
}

Tween Tween::AtSpeed(float factor) {
    if (TweenNode* node = TweenNode::Of(*this)) node->speed = std::max(0.0f, factor);
    return *this;
}

Tween Tween::Unscaled() {
    if (TweenNode* node = TweenNode::Of(*this)) node->isUnscaled = true;
    return *this;
}

Tween Tween::Late() {
    TweenNode* node = TweenNode::Of(*this);
    if (node && !node->parent) node->PutBefore(node->player.atLateUpdate);
    return *this;
}

Tween Tween::Kept() {
    if (TweenNode* node = TweenNode::Of(*this)) node->isKept = true;
    return *this;
}

Tween Tween::StartAt(const Numbers& value) {
    if (TweenNode* node = TweenNode::Of(*this)) {
        node->motion.from = value;
        node->isStartGiven = true;
        node->Put(value);
    }
    return *this;
}

Tween Tween::Relative() {
    if (TweenNode* node = TweenNode::Of(*this)) node->isRelative = true;
    return *this;
}

Tween Tween::Shortest() {
    if (TweenNode* node = TweenNode::Of(*this)) node->isShortest = true;
    return *this;
}

Tween Tween::Only(Axes axes) {
    if (TweenNode* node = TweenNode::Of(*this)) node->axes = axes;
    return *this;
}

Tween Tween::WhileActive() {
    if (TweenNode* node = TweenNode::Of(*this)) WhileActive(*node->life);
    return *this;
}

Tween Tween::WhileActive(Lifetime& lifetime) {
    TweenNode* node = TweenNode::Of(*this);
    if (!node) return *this;
    if (lifetime.HasEnded()) {
        node->Finish(Ending::Gone);
    } else {
        node->activity = &lifetime;
        node->activityTie.TieTo(lifetime, Lifetime::Until::Inactive);
    }
    return *this;
}

Tween Tween::Named(Name name) {
    if (TweenNode* node = TweenNode::Of(*this)) node->name = name;
    return *this;
}

Tween Tween::On(std::uint8_t happenings, std::function<void()> callback) {
    TweenNode* node = TweenNode::Of(*this);
    if (node && callback) node->listeners.push_back({happenings, std::move(callback)});
    return *this;
}

Tween Tween::OnStart(std::function<void()> callback) { return On(Started, std::move(callback)); }
Tween Tween::OnUpdate(std::function<void()> callback) { return On(Updated, std::move(callback)); }
Tween Tween::OnRound(std::function<void()> callback) { return On(RoundDone, std::move(callback)); }
Tween Tween::OnComplete(std::function<void()> callback) { return On(Completed, std::move(callback)); }
Tween Tween::OnKill(std::function<void()> callback) { return On(Stopped, std::move(callback)); }

Tween Tween::OnEnd(std::function<void(Ending)> callback) {
    if (!callback) return *this;
    return On(Over, [node = m_node, callback = std::move(callback)] { callback(node->ending); });
}

TweenWait::~TweenWait() {
    if (!std::exchange(m_place.isWaiting, false)) return;
    m_place.Leave();
    LeaveTween();
}

bool TweenWait::await_ready() const {
    return m_token.IsCancelled() || !m_tween.IsAlive() || m_tween.IsComplete();
}

void TweenWait::await_suspend(std::coroutine_handle<> waiter) {
    m_place.waiter = waiter;
    m_place.isWaiting = true;
    TweenNode::Of(m_tween)->waits.Join(m_place);
    // Ending the tween lets the wait go on by itself.
    m_left = m_token.OnCancel([this] {
        if (m_ifLeft != IfLeft::GoOn) return LeaveTween();
        m_place.Leave();
        m_place.isWaiting = false;
        m_place.waiter.resume();
    });
}

Ending TweenWait::await_resume() {
    m_left.Release();
    if (!m_token.IsCancelled()) return m_place.ending;
    LeaveTween();
    throw Cancelled{};
}

void TweenWait::LeaveTween() {
    // This wait may be gone when the call returns.
    switch (m_ifLeft) {
        case IfLeft::Kill: return m_tween.Kill();
        case IfLeft::Complete: return m_tween.Complete();
        case IfLeft::GoOn: return;
    }
}

Sequence Sequence::Append(Tween tween) {
    const TweenNode* node = TweenNode::Of(*this);
    return Put(tween, node ? node->length : 0);
}

Sequence Sequence::Join(Tween tween) {
    const TweenNode* node = TweenNode::Of(*this);
    return Put(tween, node ? node->lastAdded : 0);
}

Sequence Sequence::Insert(float seconds, Tween tween) { return Put(tween, seconds); }

Sequence Sequence::Put(Tween tween, double at) {
    TweenNode* node = TweenNode::Of(*this);
    TweenNode* child = TweenNode::Of(tween);
    if (node && child) {
        node->Nest(*child, at);
    } else {
        tween.Kill(); // what was to run it is gone
    }
    return *this;
}

Sequence Sequence::Wait(float seconds) {
    if (TweenNode* node = TweenNode::Of(*this)) {
        node->lastAdded = node->length;
        node->length = ToMoment(node->length + std::max(0.0f, seconds));
    }
    return *this;
}

Sequence Sequence::Call(std::function<void()> callback) {
    const TweenNode* node = TweenNode::Of(*this);
    return Put(std::move(callback), node ? node->length : 0);
}

Sequence Sequence::CallAt(float seconds, std::function<void()> callback) { return Put(std::move(callback), seconds); }

Sequence Sequence::Put(std::function<void()> callback, double at) {
    if (TweenNode* node = TweenNode::Of(*this); node && callback) {
        node->lastAdded = ToMoment(at);
        node->Add({TweenState::Mark::Kind::Call, node->lastAdded, node->calls.size()});
        node->calls.push_back(std::move(callback));
    }
    return *this;
}

} // namespace Engine::Movement
