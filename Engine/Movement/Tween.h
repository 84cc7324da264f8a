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

enum class Ending : std::uint8_t { Completed, Killed, Inactive, TargetDestroyed };

// Yoyo: every second round runs backwards. Onward: each round continues where the last one ended.
enum class Loop : std::uint8_t { Restart, Yoyo, Onward };
inline constexpr int Forever = -1;

enum class Axes : std::uint8_t { X = 1, Y = 2, XY = 3, Z = 4, Alpha = 8, All = 15 };

struct TweenNode;
class TweenWait;

// Applied to a tween if the wait for it is cancelled or the waiting task is destroyed.
enum class IfCancelled : std::uint8_t { Kill, Complete, Continue };

// Handle of an animation that `Tweens` plays. Calls do nothing if the handle is empty or the animation has ended.
//
// Options are set right after the tween was created:
// `tweens.To(...).Eased(Ease::OutBack).Delayed(0.1f).OnComplete(...)`.
class Tween {
public:
    Tween() = default;

    explicit operator bool() const { return IsAlive(); }
    bool IsAlive() const;
    bool IsPlaying() const;
    bool IsComplete() const;  // at its end; only possible for `Reusable` tweens and tweens in a sequence

    // Duration in seconds, with all rounds but without the delay. Infinite for endless tweens.
    float Length() const;

    // Ends the tween and leaves the current value.
    void Kill();
    // Jumps to the end and calls all callbacks on the way. An endless tween jumps to the end of its current round.
    void Complete();
    void Pause();
    void Play();
    // Starts again from the beginning, including the delay. Does nothing for a tween in a sequence.
    void Restart();

    // Waits for the end, to be used with co_await. Returns how the tween ended. If the tween has ended before the call,
    // returns Ending::Completed at once, even if the tween was killed.
    TweenWait Ended(CancellationToken token = {}, IfCancelled ifCancelled = IfCancelled::Kill) const;

    Tween Eased(Easing easing);
    Tween Delayed(float seconds);
    Tween Looped(int rounds, Loop loop = Loop::Restart);
    Tween AtSpeed(float factor);  // can be changed while it runs
    Tween Unscaled();             // ignores the time scale of the game
    Tween Reusable();             // stays at its end and can be restarted, until it is killed

    // `From` sets the value at once, so call `Only` before it.
    template <typename T>
    Tween From(const T& value) {
        return StartAt(Parts<T>::Take(value));
    }
    Tween Relative();  // the target is relative to the start value
    Tween Shortest();  // for degrees: rotates in the shorter direction
    Tween Only(Axes axes);

    // A tween always ends when the object that it animates is destroyed.
    Tween WhileActive();                    // ends when that object becomes inactive
    Tween WhileActive(Lifetime& lifetime);  // ends when another object becomes inactive
    Tween Named(Name name);

    // Several callbacks can be added for the same event.
    Tween OnStart(std::function<void()> callback);  // after the delay
    Tween OnUpdate(std::function<void()> callback);
    Tween OnRound(std::function<void()> callback);  // after every round but the last
    Tween OnComplete(std::function<void()> callback);
    Tween OnKill(std::function<void()> callback);       // when it ends early, for any reason
    Tween OnEnd(std::function<void(Ending)> callback);  // when it ends; not when a `Reusable` tween completes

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

// Result of `Tween::Ended`. Must be awaited at once.
class TweenWait {
public:
    TweenWait(Tween tween, CancellationToken token, IfCancelled ifCancelled)
        : m_tween(tween), m_token(std::move(token)), m_ifCancelled(ifCancelled) {}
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

    void ApplyIfCancelled();

    Tween m_tween;
    CancellationToken m_token;
    IfCancelled m_ifCancelled;
    CancellationCallback m_left;
    Place m_place;
};

inline TweenWait Tween::Ended(CancellationToken token, IfCancelled ifCancelled) const {
    return {*this, std::move(token), ifCancelled};
}

// Several tweens and callbacks on one timeline. First add them, then set the options of the whole sequence:
// `tweens.NewSequence(life).Append(up).Call(swap).Append(down).Looped(2)`.
//
// Each time the sequence moves forwards past the end of a tween, it calls that tween's `OnComplete` and `OnEnd`
// callbacks. If a tween ends early, for example because its object was destroyed, the other tweens continue.
class Sequence : public Tween {
public:
    Sequence() = default;

    Sequence Append(Tween tween);
    Sequence Join(Tween tween);                   // starts together with the last addition
    Sequence Insert(float seconds, Tween tween);  // at this time, which may be after the current end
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
using Movement::IfCancelled;
using Movement::Loop;
using Movement::Sequence;
using Movement::Tween;
}
