#pragma once

#include "Engine/Movement/Ease.h"
#include "Engine/Movement/Name.h"
#include "Engine/Movement/Numbers.h"
#include "Engine/Objects/Lifetime.h"
#include "Engine/Tasks/Cancellation.h"
#include "Engine/Tasks/WaitList.h"

#include <coroutine>
#include <cstdint>
#include <functional>

namespace Engine::Movement {

// How a tween came to its end.
enum class Ending : std::uint8_t {
    Completed,  // ran to its end, or was told to jump there
    Killed,     // stopped where it stood
    Inactive,   // what it was to run with became inactive
    Gone,       // what it moved, or was to run with, came to its own end
};

// What a further round does: begin again, run back the way it came, or go on from where the last one ended.
enum class Loop : std::uint8_t { Restart, Yoyo, Onward };
inline constexpr int Forever = -1;

// The parts of a place, a scale or a colour that a tween touches; the others stay as they are at any moment.
enum class Axes : std::uint8_t { X = 1, Y = 2, XY = 3, Z = 4, Alpha = 8, All = 15 };

struct TweenNode;
class TweenWait;

// What becomes of a tween when the wait for it ends early, by a cancellation or because the waiting work ends.
enum class IfLeft : std::uint8_t { Kill, Complete, GoOn };

// Holds on to a movement that a player (`Tweens`) runs. It can be copied freely and knows when the movement is gone:
// every call does nothing then. An empty one stands for no movement.
//
// How it runs is said once, when it is made: `tweens.To(...).Eased(Ease::OutBack).Delayed(0.1f).OnComplete(...)`.
class Tween {
public:
    Tween() = default;

    explicit operator bool() const { return IsAlive(); }
    bool IsAlive() const;
    bool IsPlaying() const;   // neither paused nor at its end
    bool IsComplete() const;  // stands at its end, which only one that is kept does

    // Seconds from its start to its end, with all its rounds but without its delay.
    float Length() const;

    // Stops it where it stands.
    void Kill();
    // Lets the rest of its time pass at once, with every callback on the way. An endless one ends with its present round.
    void Complete();
    void Pause();
    void Play();
    // Back to the start, delay included.
    void Restart();

    // To be awaited: gives how it ended. There is nothing to wait for when it has come to its end already.
    TweenWait Ended(CancellationToken token = {}, IfLeft ifLeft = IfLeft::Kill) const;

    // How it runs.
    Tween Eased(Easing easing);
    Tween Delayed(float seconds);
    Tween Looped(int rounds, Loop loop = Loop::Restart);
    Tween AtSpeed(float factor);  // may change while it runs
    Tween Unscaled();             // does not slow down or stop with the game's time
    Tween Late();                 // moves in the late-update phase, after everything else
    Tween Kept();                 // rests at its end and can be restarted, until it is killed

    // What it moves.
    template <typename T>
    Tween From(const T& value) {
        return StartAt(Parts<T>::Take(value));
    }  // puts it there at once; `Only` comes before
    Tween Relative();  // the target counts from where it starts
    Tween Shortest();  // degrees: turns the shorter way
    Tween Only(Axes axes);

    // What it depends on, besides the life of what it moves.
    Tween WhileActive();                    // ends when that becomes inactive
    Tween WhileActive(Lifetime& lifetime);  // ends when another one does
    Tween Named(Name name);                 // can be killed and completed by this name

    // Whom it tells. Each of these adds to those there are, and they are told in the order in which they were added.
    Tween OnStart(std::function<void()> callback);      // after the delay
    Tween OnUpdate(std::function<void()> callback);     // after every step
    Tween OnRound(std::function<void()> callback);      // after every round but the last
    Tween OnComplete(std::function<void()> callback);   // at its end
    Tween OnKill(std::function<void()> callback);       // ended before that, for whatever reason
    Tween OnEnd(std::function<void(Ending)> callback);  // either way, once

    bool operator==(const Tween&) const = default;

protected:
    friend class Tweens;
    friend class TweenWait;
    friend struct TweenNode;
    Tween(TweenNode* node, std::uint32_t generation) : m_node(node), m_generation(generation) {}

    Tween StartAt(const Numbers& value);
    Tween On(std::uint8_t happenings, std::function<void()> callback);

    TweenNode* m_node = nullptr;
    std::uint32_t m_generation = 0;
};

// What `Tween::Ended` gives, to be awaited at once.
class TweenWait {
public:
    TweenWait(Tween tween, CancellationToken token, IfLeft ifLeft)
        : m_tween(tween), m_token(std::move(token)), m_ifLeft(ifLeft) {}
    TweenWait(TweenWait&&) = default;
    ~TweenWait();

    bool await_ready() const;
    void await_suspend(std::coroutine_handle<> waiter);
    Ending await_resume();

private:
    friend struct TweenNode;
    struct Place : WaitList::Place {
        Ending ending = Ending::Completed;
        bool isWaiting = false;
    };

    void LeaveTween();

    Tween m_tween;
    CancellationToken m_token;
    IfLeft m_ifLeft;
    CancellationCallback m_left;
    Place m_place;
};

inline TweenWait Tween::Ended(CancellationToken token, IfLeft ifLeft) const { return {*this, std::move(token), ifLeft}; }

// Several movements on one time line. First say what happens, then how the whole runs:
// `tweens.NewSequence(life).Append(up).Call(swap).Append(down).Looped(2)`.
//
// A tween that is put into a sequence runs by its time from then on, and tells its end each time the sequence passes it.
// When the sequence ends earlier, those that have not been passed end with it. One that ends before, say with the object
// that it moves, leaves the others as they are.
class Sequence : public Tween {
public:
    Sequence() = default;

    Sequence Append(Tween tween);                 // after everything so far
    Sequence Join(Tween tween);                   // together with what was added last
    Sequence Insert(float seconds, Tween tween);  // at a time, also beyond the present end
    Sequence Wait(float seconds);
    Sequence Call(std::function<void()> callback);
    Sequence CallAt(float seconds, std::function<void()> callback);

private:
    friend class Tweens;
    explicit Sequence(Tween tween) : Tween(tween) {}
    Sequence Put(Tween tween, double at);
    Sequence Put(std::function<void()> callback, double at);
};

}

namespace Engine {
using Movement::Axes;
using Movement::Ending;
using Movement::Forever;
using Movement::IfLeft;
using Movement::Loop;
using Movement::Sequence;
using Movement::Tween;
}
