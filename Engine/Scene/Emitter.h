#pragma once

#include <cstdint>
#include <random>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Drawing/Blend.h"
#include "Engine/Events/Signal.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Matrix3x2.h"
#include "Engine/Movement/Ease.h"
#include "Engine/Objects/Object.h"

namespace Engine {

class Frame;
class ISpriteSource;

namespace Drawing {
class Painter;
struct Sprite;
}

// From the smallest to the largest value that something may take. One number alone leaves no choice.
struct Range {
    float from = 0;
    float to = 0;

    constexpr Range(float from = 0) : from(from), to(from) {}
    constexpr Range(float from, float to) : from(from), to(to) {}
};
bool FromText(std::string_view text, Range& range);

// Many at the same moment: "0.2 12" are twelve after a fifth of a second, "12" are twelve at once.
struct Burst {
    float at = 0;
    int count = 0;
};
bool FromText(std::string_view text, Burst& burst);

// What particles of the world (`ParticleRenderer`) and of the interface (`ParticleImage`) have in common: where they come
// from, how they fly, how they look. Sparks, dust and paper are all this, with other numbers:
//
//     <ParticleRenderer sprites="sparkle, dot-soft" bursts="14" life="0.4 0.7" speed="2 5" size="0.2 0.5" drag="3"/>
//
// Lengths are units of where it stands. All memory is taken when it begins for the first time.
class Emitter {
public:
    explicit Emitter(Engine::Frame& frame) : m_frame(frame) {}

    // ---- How many

    std::vector<Burst> bursts;
    float rate = 0;    // in a second, besides
    float length = 1;  // seconds
    bool loops = false;
    int most = 64;    // at a time; what would be more is left out
    float steps = 0;  // how often they move in a second, where it is less than in every frame
    // Whether it begins whenever its object appears.
    bool playsAtOnce = true;

    // ---- From where, and whereto

    Vector2 area;           // they begin anywhere in it ...
    bool fromEdge = false;  // ... or on its edge, and fly away from its middle
    float direction = 90;   // otherwise, in degrees, counter-clockwise from the right
    float spread = 360;     // around that direction
    Range speed;
    Vector2 gravity;  // what is added to their speed in a second
    float drag = 0;   // the part of their speed that they lose, about, in a second
    // Whether they stay where they are when the emitter moves on.
    bool staysBehind = false;

    // ---- What each is like

    std::vector<std::string> sprites;  // one of them
    std::vector<Color> colors;         // one of them
    Drawing::Blend blend = Drawing::Blend::Normal;
    Range life{1};  // seconds
    Range size{1};  // height
    Range turn;     // degrees
    Range spin;     // degrees in a second
    Range flutter;  // turns in a second about its own axis, as paper does

    // ---- How they change, from their first moment to their last

    Movement::Curve growth;     // times their size
    std::vector<Color> fading;  // times their colour; evenly spread

    // Begins anew. These three do the same to every emitter below this one.
    void Play();
    // Nothing new comes; what flies, flies on.
    void Stop();
    // Nothing is left.
    void Clear();

    bool IsPlaying() const { return m_isEmitting || !m_particles.empty(); }
    size_t Count() const { return m_particles.size(); }

protected:
    ~Emitter() = default;

    void Appear(Object& owner, const ISpriteSource& spriteSource);
    void Disappear();
    void Draw(Drawing::Painter& painter, Color tint) const;

private:
    struct Particle {
        Vector2 position;
        Vector2 speed;
        float age = 0;
        float life = 0;
        float size = 0;
        float turn = 0;
        float spin = 0;
        float flutter = 0;
        Color color;
        const Drawing::Sprite* sprite = nullptr;
    };

    void Begin();
    void Advance(float seconds);
    void Emit(int count);
    Particle MakeParticle(float part);
    Vector2 OnEdge(float part) const;
    float Random(float from, float to);
    float Random(Range range) { return Random(range.from, range.to); }
    template <class T>
    const T& AnyOf(const std::vector<T>& choice);

    Engine::Frame& m_frame;
    Object* m_owner = nullptr;
    Subscription m_update;

    std::vector<const Drawing::Sprite*> m_pictures;
    std::vector<Particle> m_particles;
    std::minstd_rand m_random;
    bool m_isEmitting = false;
    float m_time = 0;
    float m_owed = 0;     // of `rate`
    float m_waiting = 0;  // seconds since the last step
    Vector2 m_lastPlace;
};

// What templates may say of either kind, for their lists of members.
#define EMITTER_MEMBERS                                                                                             \
    bursts, rate, length, loops, most, steps, playsAtOnce, area, fromEdge, direction, spread, speed, gravity, drag, \
        staysBehind, sprites, colors, blend, life, size, turn, spin, flutter, growth, fading

}
