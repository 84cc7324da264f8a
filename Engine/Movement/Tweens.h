#pragma once

#include "Engine/Movement/Tween.h"

#include <initializer_list>
#include <type_traits>
#include <vector>

namespace Engine {
class Frame;
}

namespace Engine::Movement {

struct TweenPlayer;

// A value that tweens can animate. Its tweens end when `life` ends.
template <typename T>
struct Property {
    Lifetime& life;
    std::function<Numbers()> read;
    std::function<void(const Numbers&)> write;

    template <typename Get, typename Set>
    Property(Lifetime& life, Get get, Set set)
        : life(life), read([get = std::move(get)] { return Parts<T>::Take(get()); }),
          write([set = std::move(set)](const Numbers& value) { set(Parts<T>::Put(value)); }) {}
};
template <typename Get, typename Set>
Property(Lifetime&, Get, Set) -> Property<std::decay_t<std::invoke_result_t<Get>>>;

// The animated value of a tween, and how it moves. The functions of `Tweens` fill this in.
struct Motion {
    enum class Kind : std::uint8_t { Straight, Punch, Shake };
    std::function<Numbers()> read;
    std::function<void(const Numbers&)> write;
    Kind kind = Kind::Straight;
    Numbers from{};
    Numbers to{};  // for a punch or a shake: its strength
    std::vector<Numbers> path;
    float vibrato = 0;
    float elasticity = 0;
    float randomness = 0;
    bool fades = true;
    std::uint32_t seed = 0;
};

// Callbacks may start, kill and complete tweens, and destroy the animated object or even the `Tweens` object. Tweens
// that are started in a callback begin to move at the next update. If a callback throws during an update, the error is
// reported and the tween is killed.
class Tweens {
public:
    explicit Tweens(Frame& frame);
    ~Tweens();
    Tweens(const Tweens&) = delete;
    Tweens& operator=(const Tweens&) = delete;

    // Animates from the value at the start of the tween to `to`.
    template <typename T>
    Tween To(Property<T> what, std::type_identity_t<T> to, float seconds) {
        return Start(what, {.to = Parts<T>::Take(to)}, seconds);
    }

    // Animates from the value at the start of the tween through all `points`, on a smooth curve. The ease applies to
    // the whole way, not to each part between two points.
    template <typename T>
    Tween Along(Property<T> what, std::initializer_list<std::type_identity_t<T>> points, float seconds) {
        std::vector<Numbers> path;
        for (const T& point : points) path.push_back(Parts<T>::Take(point));
        return Start(what, {.path = std::move(path)}, seconds);
    }

    // Pushes a value away by `strength`. It swings back and forth, less and less, and ends where it was. `vibrato` is
    // the number of swings per second. `elasticity` scales the swings to the other side: with 0 there are none.
    template <typename T>
    Tween Punch(Property<T> what, std::type_identity_t<T> strength, float seconds, float vibrato = 10,
                float elasticity = 1) {
        return Start(
            what,
            {.kind = Motion::Kind::Punch, .to = Parts<T>::Take(strength), .vibrato = vibrato, .elasticity = elasticity},
            seconds);
    }

    // Moves a value around at random, by up to `strength` on each axis. With a `randomness` of 0 it swings regularly
    // back and forth, with 180 it moves completely at random.
    enum class Fading { Yes, No };
    template <typename T>
    Tween Shake(Property<T> what, std::type_identity_t<T> strength, float seconds, float vibrato = 10, float randomness = 90,
                Fading fading = Fading::Yes) {
        return Start(what,
                     {.kind = Motion::Kind::Shake,
                      .to = Parts<T>::Take(strength),
                      .vibrato = vibrato,
                      .randomness = randomness,
                      .fades = fading == Fading::Yes},
                     seconds);
    }

    // Calls `set` in each frame of the tween, with a value that moves from `from` to `to`. If the tween is delayed,
    // `set` is not called during the delay.
    template <typename T, typename Set>
    Tween Run(Lifetime& life, T from, std::type_identity_t<T> to, float seconds, Set set) {
        return Start(life,
                     {.write = [set = std::move(set)](const Numbers& value) { set(Parts<T>::Put(value)); },
                      .from = Parts<T>::Take(from),
                      .to = Parts<T>::Take(to)},
                     seconds);
    }

    // Calls `callback` after `seconds`, at the earliest in the next update.
    Tween Call(Lifetime& life, float seconds, std::function<void()> callback);

    Sequence NewSequence(Lifetime& life);

    // Kill or complete all tweens with this lifetime or name, including those in sequences.
    void Kill(const Lifetime& life);
    void Complete(const Lifetime& life);
    void Kill(Name name);
    void Complete(Name name);
    void KillAll();

    // A sequence counts as one.
    std::size_t Count() const;

private:
    template <typename T>
    Tween Start(Property<T>& what, Motion motion, float seconds) {
        motion.read = std::move(what.read);
        motion.write = std::move(what.write);
        return Start(what.life, std::move(motion), seconds);
    }
    Tween Start(Lifetime& life, Motion motion, float seconds);

    TweenPlayer* m_player;
};

}

namespace Engine {
using Movement::Property;
using Movement::Tweens;
}
