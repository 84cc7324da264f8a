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

// Something that can be read and set, and the life it depends on: a movement of it ends with that life.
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

// What a tween moves, and in which manner: what the functions of `Tweens` say in their own words.
struct Motion {
    enum class Kind : std::uint8_t { Straight, Punch, Shake };
    std::function<Numbers()> read;
    std::function<void(const Numbers&)> write;
    Kind kind = Kind::Straight;
    Numbers from{};
    Numbers to{};  // the strength of a punch or a shake
    std::vector<Numbers> path;
    float vibrato = 0;
    float elasticity = 0;
    float randomness = 0;
    bool fades = true;
    std::uint32_t seed = 0;
};

// Plays tweens. An application owns one, which moves with its frame; everybody else gets it by reference.
//
// A callback may do anything: start, kill and complete tweens, end the object that it belongs to, even the player.
// What is started inside a callback moves from the next frame on. A callback that throws ends its tween, and the error
// is reported.
class Tweens {
public:
    explicit Tweens(Frame& frame);
    ~Tweens();
    Tweens(const Tweens&) = delete;
    Tweens& operator=(const Tweens&) = delete;

    // From where something stands when the tween starts to `to`.
    template <typename T>
    Tween To(Property<T> what, std::type_identity_t<T> to, float seconds) {
        return Start(what, {.to = Parts<T>::Take(to)}, seconds);
    }

    // Through some points after each other, on a smooth line at an even speed.
    template <typename T>
    Tween Along(Property<T> what, std::initializer_list<std::type_identity_t<T>> points, float seconds) {
        std::vector<Numbers> path;
        for (const T& point : points) path.push_back(Parts<T>::Take(point));
        return Start(what, {.path = std::move(path)}, seconds);
    }

    // Knocks something out of its place by `strength`; it swings back and forth, less and less, and rests where it was.
    // `vibrato` is the number of swings in a second, `elasticity` how far those go that lead backwards.
    template <typename T>
    Tween Punch(Property<T> what, std::type_identity_t<T> strength, float seconds, float vibrato = 10,
                float elasticity = 1) {
        return Start(
            what,
            {.kind = Motion::Kind::Punch, .to = Parts<T>::Take(strength), .vibrato = vibrato, .elasticity = elasticity},
            seconds);
    }

    // Throws something about its place in no order, up to `strength` on each axis. `randomness` says how much of an order
    // there still is: at 0 it goes evenly to and fro, at 180 anywhere.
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

    // Hands over every value from one to another, starting when the tween does.
    template <typename T, typename Set>
    Tween Run(Lifetime& life, T from, std::type_identity_t<T> to, float seconds, Set set) {
        return Start(life,
                     {.write = [set = std::move(set)](const Numbers& value) { set(Parts<T>::Put(value)); },
                      .from = Parts<T>::Take(from),
                      .to = Parts<T>::Take(to)},
                     seconds);
    }

    // Calls back after some seconds, on the next update at the earliest.
    Tween Call(Lifetime& life, float seconds, std::function<void()> callback);

    Sequence NewSequence(Lifetime& life);

    // Everything that moves this, or runs for it, alone and in sequences.
    void Kill(const Lifetime& life);
    void Complete(const Lifetime& life);
    void Kill(Name name);
    void Complete(Name name);
    void KillAll();

    // How many movements there are; a sequence counts as one.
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
