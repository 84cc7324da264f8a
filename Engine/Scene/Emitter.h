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

// The range of a random value. A single number stands for a fixed value.
struct Range {
    float from = 0;
    float to = 0;

    constexpr Range(float from = 0) : from(from), to(from) {}
    constexpr Range(float from, float to) : from(from), to(to) {}
};
bool FromText(std::string_view text, Range& range);

// Particles that are created at the same time: "0.2 12" means 12 particles after 0.2 seconds, "12" means 12 particles
// at once.
struct Burst {
    float at = 0;
    int count = 0;
};
bool FromText(std::string_view text, Burst& burst);

// Base class for particles in the world (`ParticleRenderer`) and in the interface (`ParticleImage`). Sparks in a
// template:
//
//     <ParticleRenderer sprites="sparkle, dot-soft" bursts="14" life="0.4 0.7" speed="2 5" size="0.2 0.5" drag="3"/>
//
// Distances and sizes are in units of the emitter's object.
class Emitter {
public:
    explicit Emitter(Engine::Frame& frame) : m_frame(frame) {}

    std::vector<Burst> bursts;
    float rate = 0;    // additional particles per second
    float length = 1;  // seconds; then the emitter stops, or starts again if `loops`
    bool loops = false;
    int most = 64;    // maximum at the same time; more aren't created
    float steps = 0;  // updates per second; 0 for every frame
    // Whether the emitter starts whenever its object becomes active.
    bool playsAtOnce = true;

    Vector2 area;  // size of the area around the emitter; particles start at random positions in it
    bool fromEdge = false;
    float direction = 90;  // degrees counter-clockwise from the right; with `fromEdge`, it is always outwards
    float spread = 360;    // range of angles around this direction; 360 allows all directions
    Range speed;
    Vector2 gravity;
    float drag = 0;  // slows particles down: after a second, exp(-drag) of the speed is left
    // Whether existing particles stay where they are when the emitter moves.
    bool staysBehind = false;

    std::vector<std::string> sprites;  // each particle gets a random one
    std::vector<Color> colors;         // each particle gets a random one
    Drawing::Blend blend = Drawing::Blend::Normal;
    Range life{1};  // seconds
    Range size{1};  // height
    Range turn;     // degrees at the start
    Range spin;     // degrees per second
    Range flutter;  // rotations per second about the vertical axis, like falling paper

    Movement::Curve growth;     // factor for the size
    std::vector<Color> fading;  // factors for the colour, evenly distributed over the life

    // `Play`, `Stop` and `Clear` also affect the emitters on all descendants of this emitter's object.

    // Removes all particles and starts from the beginning.
    void Play();
    // Existing particles continue.
    void Stop();
    // Stops and removes all particles.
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
    float m_owed = 0;  // fraction of a particle from `rate` that is carried over to the next update
    float m_secondsSinceUpdate = 0;
    Vector2 m_lastPlace;
};

// Lists the members that templates can set.
#define EMITTER_MEMBERS                                                                                             \
    bursts, rate, length, loops, most, steps, playsAtOnce, area, fromEdge, direction, spread, speed, gravity, drag, \
        staysBehind, sprites, colors, blend, life, size, turn, spin, flutter, growth, fading

}
