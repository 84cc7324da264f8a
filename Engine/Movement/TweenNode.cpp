/*
 * Plays a single tween or a sequence. `Step` uses up the delay, `Begin` fixes the start value, and
 * `Seek` turns a time into a round and a progress. A single tween then writes its value, while a
 * sequence walks along its sorted marks and seeks its children. Callbacks may end, restart or
 * complete the node that calls them, so `Seek`, `Restart` and `Finish` raise `move`, and the code
 * compares it with an earlier copy to see whether its own work is outdated. Silent moves set
 * values without reporting events.
 */
#include "Engine/Movement/TweenNode.h"

#include "Engine/Movement/Swing.h"
#include "Engine/Movement/TweenPlayer.h"

#include <algorithm>
#include <cassert>
#include <utility>

namespace Engine::Movement {

void TweenNode::Notify(std::uint8_t happenings, Ending how) {
    NotifyRemaining();
    lastEvents = happenings;
    ending = how;
    nextNotified = 0;
    NotifyRemaining();
}

// Calls the listeners that haven't been called for `lastEvents` yet. If the tween has completed or was stopped, also
// resumes the tasks that wait for it.
//
// A callback can cause a new event, for example the end of the tween. `Notify` then calls this first, so that all
// listeners get the events in the right order.
void TweenNode::NotifyRemaining() {
    while (nextNotified < listeners.size()) {
        // Advanced before the call, so that an event caused by the callback continues with the
        // next listener.
        const std::size_t index = nextNotified++;
        // If `call` is empty, this callback is running now and has caused the event itself.
        if (!(listeners[index].events & lastEvents) || !listeners[index].call) continue;
        // Move the callback out of the list while it runs, because it may add listeners and so reallocate the list.
        auto call = std::move(listeners[index].call);
        call();
        listeners[index].call = std::move(call);
    }
    if (!(lastEvents & (Completed | Stopped))) return;
    while (auto* place = static_cast<TweenWait::Place*>(waits.First())) {
        // The place lies inside the task's `TweenWait`, which the task destroys once it goes on.
        // So it is filled in before and not touched after the resume.
        place->Leave();
        place->ending = ending;
        place->isWaiting = false;
        place->waiter.resume();
    }
}

void TweenNode::Step(double delta) {
    delta *= speed;
    if (delayLeft > 0) {
        // The time left over after the delay isn't lost: with 0.1 left and a step of 0.25, the
        // tween starts at 0.15.
        delayLeft -= delta;
        if (delayLeft > Moment) return;
        delta = std::max(0.0, -delayLeft);
        delayLeft = 0;
    }
    if (!Begin(false)) return;
    // The tolerance keeps a rounding error from leaving the tween just short of its end for one
    // more step.
    const bool arrives = !IsEndless() && time + delta > Total() - Moment;
    if (!Seek(arrives ? Total() : time + delta, false)) return;
    const std::uint32_t now = move;
    Notify(Updated);
    // If a callback has restarted or ended the tween, this arrival no longer counts.
    if (now == move && arrives) ReachEnd();
}

void TweenNode::Complete() {
    if (isComplete) return;
    const TweenPlayer::Work work(player);
    delayLeft = 0;
    if (!Begin(false)) return;
    // An endless tween gets a last round for the time of this call: in its third round, `round` is
    // 2 and `rounds` becomes 3.
    const int wanted = std::exchange(rounds, IsEndless() ? round + 1 : rounds);
    if (Seek(Total(), false)) {
        const std::uint32_t now = move;
        Notify(Updated);
        if (now == move) ReachEnd();
    }
    rounds = wanted;
}

void TweenNode::Restart() {
    if (parent) return;
    const TweenPlayer::Work work(player);
    ++move;
    if (isSequence) {
        // Takes back the shifts of all rounds so far. This also puts the timeline at its end, so
        // the silent walk back passes every mark.
        if (loop == Loop::Onward) ShiftChildValues(-round);
        MoveAlongTimeline(0, false, true);
    }
    round = 0;
    // `round` must be 0 by now, because the value of an onward tween depends on it.
    if (!isSequence && knowsStartValue) Write(-1);
    time = 0;
    turnedAt = -1;
    delayLeft = delay;
    hasBegun = isComplete = false;
    isPlaying = true;
}

void TweenNode::ReachEnd() {
    if (!isReusable || parent) return Finish(Ending::Completed);
    isPlaying = false;
    isComplete = true;
    Notify(Completed);
}

void TweenNode::Finish(Ending how) {
    if (hasEnded) return NotifyRemaining();
    const TweenPlayer::Work work(player);
    hasEnded = true;
    ++move;
    // The node is only listed here, not destroyed, because callers further up still read its
    // fields.
    if (!parent) player.ended.push_back(this);
    for (std::size_t i = 0; i < children.size(); ++i) children[i].node->Finish(how);
    // If the tween is complete within its sequence, `ProcessMark` has already reported its end.
    if (!parent || !isComplete) Notify((how == Ending::Completed ? Completed : Stopped) | Over, how);
}

bool TweenNode::Begin(bool silent) {
    if (hasBegun) return true;
    if (activity && !activity->IsActive()) {
        Finish(Ending::Inactive);
        return false;
    }
    hasBegun = true;
    // Read now and not at creation, so that a delayed tween starts from where the value is by
    // then. A restart keeps the value read the first time.
    if (!knowsStartValue) ReadStartValue();
    const std::uint32_t now = move;
    if (!silent) Notify(Started);
    return now == move;
}

// `to` is the time since the start of the first round.
bool TweenNode::Seek(double to, bool silent) {
    const std::uint32_t now = ++move;
    const bool ahead = to >= std::exchange(time, to);

    int target = rounds - 1;
    if (length > Moment) {
        // With a length of 2 and 3 rounds, time 5 is in round 2 at progress 1. Time 6 would be
        // round 3, but is limited to round 2 at progress 2, its end.
        const double passed = std::floor((to + Moment) / length);
        target = static_cast<int>(std::max(0.0, IsEndless() ? passed : std::min<double>(passed, target)));
    } else if (IsEndless() || !ahead) {
        // Without a length, the time doesn't tell the round. Forwards, an endless tween stays in
        // its round and others go to their last; backwards, all go to the first.
        target = ahead ? round : 0;
    }
    const double progress = length > Moment ? std::clamp(to - target * length, 0.0, length) : to;

    if (!isSequence) {
        const int rest = target - std::exchange(round, target);
        Write(progress);
        // One step can pass several rounds, and each is reported.
        for (int i = 0; i < rest && now == move && !silent; ++i) Notify(RoundDone);
        return now == move;
    }
    // A sequence goes through the rounds one by one, so that no mark in between is skipped.
    while (round != target) {
        const bool up = target > round;
        // In a round that runs backwards, time moving forwards means walking down the timeline.
        if (!MoveAlongTimeline(ToTimeline(up ? length : 0), up != RunsBackwards(), silent)) return false;
        if (up && !silent) Notify(RoundDone);
        if (now != move) return false;
        ChangeRound(up ? 1 : -1);
    }
    return MoveAlongTimeline(ToTimeline(std::clamp(progress, 0.0, length)), ahead != RunsBackwards(), silent);
}

bool TweenNode::MoveAlongTimeline(double to, bool ahead, bool silent) {
    // `nextMark` separates the marks that were passed from those ahead: if it is 2, mark 2 comes
    // next forwards and mark 1 backwards.
    while (ahead ? nextMark < marks.size() && marks[nextMark].time <= to + Moment
                 : nextMark > 0 && marks[nextMark - 1].time >= to - Moment) {
        const Mark mark = marks[ahead ? nextMark : nextMark - 1];
        if (!MoveRunning(mark.time, silent)) return false;
        // Moved before the mark is processed, so that a callback that moves the sequence doesn't
        // meet the same mark again.
        ahead ? ++nextMark : --nextMark;
        if (!ProcessMark(mark, ahead, silent)) return false;
    }
    return MoveRunning(to, silent);
}

// Moves the running tweens of a sequence to the new position of the sequence. Silent moves don't need this: they always
// go to the start or the end of the timeline, and on the way `ProcessMark` sets the value of every running tween.
bool TweenNode::MoveRunning(double to, bool silent) {
    if (std::exchange(timelinePosition, to) == to || silent) return true;
    const std::uint32_t now = move;
    for (std::size_t i = 0; i < children.size(); ++i) {
        if (!children[i].isRunning) continue;
        TweenNode& child = *children[i].node;
        // `begin` already includes the delay of the child. At 1.5, a child that began at 1 with
        // speed 2 is at its time 1.
        if (!child.hasEnded && child.Seek((to - children[i].begin) * child.speed, false)) child.Notify(Updated);
        if (now != move) return false;
    }
    return true;
}

bool TweenNode::ProcessMark(const Mark& mark, bool ahead, bool silent) {
    const std::uint32_t now = move;
    if (mark.kind == Mark::Kind::Call) {
        // After a yoyo turn, the timeline passes the marks at the turning point again; their
        // callbacks must not run twice.
        if (!silent && std::abs(mark.time - turnedAt) > Moment) calls[mark.index]();
        return now == move;
    }

    TweenNode& child = *children[mark.index].node;
    if (child.hasEnded) return true;
    // Forwards, a tween runs from its begin mark on; backwards, from its end mark on.
    children[mark.index].isRunning = mark.kind == (ahead ? Mark::Kind::Begin : Mark::Kind::End);
    if (!ahead) {
        // A time before 0 brings back the start value, even for a tween without a length.
        if (mark.kind != Mark::Kind::End && child.hasBegun) child.Seek(-1, silent);
        if (silent) child.isComplete = false;  // the sequence will play this tween again
        return now == move;
    }
    if (mark.kind != Mark::Kind::End) {
        child.isComplete = false;
        // A child that can't begin, for example because its object is inactive, doesn't stop the
        // sequence.
        if (!child.Begin(silent)) return now == move;
    }
    if (mark.kind == Mark::Kind::Begin) {
        child.Seek(0, silent);
    } else if (child.Seek(child.Total(), silent)) {
        child.isComplete = true;
        if (!silent) child.Notify(Completed | Over);
    }
    return now == move;
}

void TweenNode::ChangeRound(int by) {
    switch (loop) {
        case Loop::Restart:
            // Jumps to the other end of the timeline, which resets the children for the next
            // round.
            MoveAlongTimeline(by > 0 ? 0 : length, by < 0, true);
            break;
        case Loop::Yoyo:
            turnedAt = timelinePosition;
            break;
        case Loop::Onward:
            ShiftChildValues(by);
            break;
    }
    round += by;
}

// For Loop::Onward: shifts the start and end value of every tween in the sequence by `by` times their difference.
void TweenNode::ShiftChildValues(int by) {
    for (const Child& child : children) {
        TweenNode& node = *child.node;
        if (node.isSequence) {
            node.ShiftChildValues(by);
        } else if (node.knowsStartValue) {
            for (std::size_t i = 0; i < node.motion.from.size(); ++i) {
                // Computed before either value changes, so the distance stays the same: by 1, a
                // tween from 0 to 10 becomes one from 10 to 20.
                const double way = (node.motion.to[i] - node.motion.from[i]) * by;
                node.motion.from[i] += way;
                node.motion.to[i] += way;
            }
        }
        node.time = 0;
        node.round = 0;
        node.isComplete = false;
    }
    // The marks are entered afresh, from the start for a later round and otherwise from the end.
    for (Child& child : children) child.isRunning = false;
    timelinePosition = by > 0 ? 0 : length;
    nextMark = by > 0 ? 0 : marks.size();
}

void TweenNode::ReadStartValue() {
    knowsStartValue = true;
    if (motion.read && !isStartGiven) motion.from = motion.read();
    // For a punch or shake, `to` is a strength and not a place, so it isn't adjusted.
    if (motion.kind != Motion::Kind::Straight) return;

    const auto aim = [&](Numbers& at) {
        for (std::size_t i = 0; i < at.size(); ++i) {
            if (isRelative) at[i] += motion.from[i];
            // From 350 to 10 degrees, the remainder of -340 is 20, so the target becomes 370.
            if (isShortest) at[i] = motion.from[i] + std::remainder(at[i] - motion.from[i], 360);
        }
    };
    aim(motion.to);
    if (motion.path.empty()) return;
    for (Numbers& point : motion.path) aim(point);
    // With the start value in front, even a single given point makes the two that `Path` needs.
    motion.path.insert(motion.path.begin(), motion.from);
    path.emplace(std::move(motion.path));
}

void TweenNode::Write(double progress) {
    if (!motion.write) return;
    // Without a length, progress 0 already counts as the end, and only a negative one as the
    // start.
    double part = length > Moment ? std::clamp(progress / length, 0.0, 1.0) : progress < 0 ? 0 : 1;
    if (RunsBackwards()) part = 1 - part;
    Put(ValueAt(part));
}

void TweenNode::Put(Numbers place) {
    if (axes != Axes::All && motion.read) {
        const Numbers present = motion.read();
        for (std::size_t i = 0; i < place.size(); ++i) {
            // Bit `i` stands for number `i`: with `Axes::Y`, which is 2, only `place[1]` is kept
            // and the others stay as they are.
            if (!(static_cast<int>(axes) >> i & 1)) place[i] = present[i];
        }
    }
    motion.write(place);
}

Numbers TweenNode::ValueAt(double part) const {
    using Kind = Motion::Kind;
    if (path) return path->At(easing.At(static_cast<float>(part)));

    Numbers place = motion.from;
    const int swings = Swings(motion.vibrato, length);
    for (std::size_t i = 0; i < place.size(); ++i) {
        switch (motion.kind) {
            case Kind::Straight: {
                // In round 2 of an onward tween from 0 to 10, a linear ease gives 25 at the
                // middle.
                const double way = easing.At(static_cast<float>(part)) + (loop == Loop::Onward ? round : 0);
                place[i] += (motion.to[i] - motion.from[i]) * way;
                break;
            }
            case Kind::Punch:
                place[i] += motion.to[i] * PunchAt(part, swings, motion.elasticity);
                break;
            case Kind::Shake:
                // Each axis has its own seed, so the axes don't shake in step.
                place[i] += motion.to[i] * ShakeAt(part, swings, motion.randomness, motion.fades,
                                                   motion.seed + static_cast<std::uint32_t>(i));
                break;
        }
    }
    return place;
}

void TweenNode::AddChild(TweenNode& child, double at) {
    assert(isSequence && "only a sequence can hold tweens");
    assert(!hasBegun && !parent && "add all tweens before the sequence starts or is added to another one");
    assert(!child.hasBegun && !child.parent && "can't add a tween that has started or is already in a sequence");
    assert(child.speed > 0 && !child.IsEndless() && "a sequence can't contain endless tweens; loop the sequence instead");

    child.Unlink();
    child.parent = this;
    // Times are converted to those of the sequence: a child added at 1 with delay 0.5, total 3 and
    // speed 2 runs from 1.25 to 2.75.
    const double begin = ToMoment(at + child.delay / child.speed);
    const double end = ToMoment(begin + child.Total() / child.speed);
    const std::size_t index = children.size();
    children.push_back({&child, begin});
    if (end > begin) {
        Add({Mark::Kind::Begin, begin, index});
        Add({Mark::Kind::End, end, index});
    } else {
        // One mark does both jobs here, because at equal times an end mark would be sorted before
        // its begin mark.
        Add({Mark::Kind::Whole, begin, index});
    }
    lastAdded = at;
}

void TweenNode::Add(Mark mark) {
    const auto isEarlier = [](const Mark& a, const Mark& b) {
        // At equal times, ends come first, so a finishing tween writes its last value before the
        // next one reads its start value.
        return a.time != b.time ? a.time < b.time : a.kind == Mark::Kind::End && b.kind != Mark::Kind::End;
    };
    // Otherwise equal marks stay in the order in which they were added.
    marks.insert(std::ranges::upper_bound(marks, mark, isEarlier), mark);
    length = std::max(length, mark.time);
}

}
