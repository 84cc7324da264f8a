/*
 * Simulates particles and draws them as sprites. `Appear` must come first, because it sets the
 * owner that the other methods use, looks up the sprites and subscribes to the frame. From then
 * on, `Advance` moves the particles, removes old ones and creates new ones through `Emit` and
 * `MakeParticle`, while `Draw` only reads the result. Positions are relative to the owner, or in
 * world units if `staysBehind`, and both `Advance` and `Draw` depend on this distinction.
 */
#include "Engine/Scene/Emitter.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <numbers>

#include "Engine/Drawing/Painter.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Frame/Steps.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

static float Degrees(Vector2 way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; }

bool FromText(std::string_view text, Range& range) {
    Vector2 both;
    if (!Math::FromText(text, both)) return false;
    range = {both.x, both.y};
    return true;
}

bool FromText(std::string_view text, Burst& burst) {
    Vector2 both;
    if (!Math::FromText(text, both)) return false;
    // "0.2 12" gives the time 0.2 and the count 12. Without a space the time is 0, and the count
    // still comes from `y`, so a single number has to fill both components.
    const bool hasTime = text.find(' ') != std::string_view::npos;
    burst = {hasTime ? both.x : 0, static_cast<int>(both.y)};
    return true;
}

void Emitter::Play() {
    m_owner->ForEach<Emitter>([](Emitter& emitter) { emitter.Begin(); });
}

void Emitter::Stop() {
    m_owner->ForEach<Emitter>([](Emitter& emitter) { emitter.m_isEmitting = false; });
}

void Emitter::Clear() {
    m_owner->ForEach<Emitter>([](Emitter& emitter) {
        emitter.m_isEmitting = false;
        emitter.m_particles.clear();
    });
}

void Emitter::Appear(Object& owner, const ISpriteSource& spriteSource) {
    m_owner = &owner;
    // Sprites are looked up only once, unless none was found. Unknown names are left out.
    if (m_pictures.empty()) {
        for (const auto& name : sprites) {
            if (const auto* picture = spriteSource.FindSprite(name)) m_pictures.push_back(picture);
        }
        m_particles.reserve(static_cast<size_t>(std::max(most, 0)));
    }
    m_update = m_frame.OnPhase(FramePhase::LateUpdate, [this] {
        // Time adds up over the frames that are skipped, so `Advance` gets the full time since the
        // last step and the speed of particles doesn't depend on `steps`.
        m_secondsSinceUpdate += static_cast<float>(m_frame.Delta());
        if (IsStep(m_frame, steps)) Advance(std::exchange(m_secondsSinceUpdate, 0.0f));
    });
    if (playsAtOnce) Begin();
}

void Emitter::Disappear() {
    m_update.End();
    m_isEmitting = false;
    m_particles.clear();
}

void Emitter::Begin() {
    // `AnyOf` can't choose from an empty list, so an emitter without pictures never starts.
    if (m_pictures.empty()) return;
    m_particles.clear();
    m_isEmitting = true;
    m_time = m_owed = m_secondsSinceUpdate = 0;
    m_lastPlace = m_owner->WorldPosition();
    // Equal emitters that start at the same time should look different, so the position is part of the seed.
    m_random.seed(static_cast<uint32_t>(m_frame.Count()) + std::bit_cast<uint32_t>(m_lastPlace.x) / 7 +
                  std::bit_cast<uint32_t>(m_lastPlace.y) / 13);
    // The first numbers of this generator are similar for similar seeds, so they are skipped.
    m_random.discard(2);
    for (const Burst& burst : bursts) {
        // `Advance` only emits bursts later than its start time, so those at 0 have to be emitted
        // here.
        if (burst.at <= 0) Emit(burst.count);
    }
}

void Emitter::Advance(float seconds) {
    // The exponential makes two short steps slow a particle as much as one long step. With a drag
    // of 3, about 5% of the speed is left after a second.
    const float slowing = std::exp(-drag * seconds);
    // Particles that stay behind move in world units, so gravity is converted from the owner's
    // units. For the others, `Draw` applies the owner's matrix.
    const Vector2 pull = gravity * seconds * (staysBehind ? m_owner->WorldMatrix().MeanScale() : 1);
    for (Particle& particle : m_particles) {
        particle.age += seconds;
        particle.speed = (particle.speed + pull) * slowing;
        particle.position += particle.speed * seconds;
        particle.turn += particle.spin * seconds;
    }
    std::erase_if(m_particles, [](const Particle& particle) { return particle.age >= particle.life; });

    // New particles are created after the existing ones have moved, so they are first drawn at
    // their starting position with age 0.
    if (m_isEmitting) {
        const float before = m_time;
        m_time += seconds;
        for (const Burst& burst : bursts) {
            // The start of the interval is excluded and its end included, so a burst on the border
            // between two steps isn't emitted twice.
            if (burst.at > before && burst.at <= m_time) Emit(burst.count);
        }
        // With a rate of 10 and steps of 0.25 seconds, 2.5 particles are owed: 2 are created and
        // 0.5 is kept. The next step then creates 3. Particles refused because of `most` are not
        // made up for later.
        m_owed += rate * seconds;
        Emit(static_cast<int>(m_owed));
        m_owed -= std::floor(m_owed);
        if (m_time >= length) {
            m_isEmitting = loops;
            // The time beyond the end counts for the next round. With a length of 1, 1.05 becomes
            // 0.05, and bursts from 0 to 0.05 are emitted now, because the next step only looks at
            // later ones.
            m_time -= length;
            for (const Burst& burst : bursts) {
                if (loops && burst.at <= m_time) Emit(burst.count);
            }
        }
    }
    // This must follow the emission, because `MakeParticle` needs the position from the previous
    // step.
    m_lastPlace = m_owner->WorldPosition();
}

void Emitter::Emit(int count) {
    // Particles that are created together are distributed evenly over the directions, or along the edge if `fromEdge`.
    for (int i = 0; i < count && Count() < static_cast<size_t>(most); ++i) {
        // Each particle gets a random place in its own share of the range: with a count of 4, the
        // second one lies between 0.25 and 0.5.
        m_particles.push_back(MakeParticle((static_cast<float>(i) + Random(0, 1)) / static_cast<float>(count)));
    }
}

Emitter::Particle Emitter::MakeParticle(float part) {
    const Vector2 start = fromEdge ? OnEdge(part) : area * Vector2{Random(-0.5f, 0.5f), Random(-0.5f, 0.5f)};
    // With direction 90 and spread 360, a part of 0.25 gives 90 - 90 = 0 degrees, which is to the
    // right. From the edge, the direction leads from the centre through the starting point.
    const float degrees = fromEdge ? Degrees(start) + spread * Random(-0.5f, 0.5f) : direction + spread * (part - 0.5f);
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    Particle particle{.position = start,
                      .speed = Vector2{std::cos(angle), std::sin(angle)} * Random(speed),
                      .life = Random(life),
                      .size = Random(size),
                      .turn = Random(turn),
                      .spin = Random(spin),
                      .flutter = Random(flutter),
                      .color = colors.empty() ? Color() : AnyOf(colors),
                      .sprite = AnyOf(m_pictures)};
    if (staysBehind) {
        const Matrix3x2& place = m_owner->WorldMatrix();
        // The particle starts at a random point between the emitter's last position and its current one. Otherwise a
        // fast emitter would leave gaps.
        const Vector2 back = (m_lastPlace - place.Position()) * Random(0, 1);
        particle.position = place * particle.position + back;
        particle.speed = place.Direction(particle.speed);
        particle.size *= place.MeanScale();
    }
    return particle;
}

// Follows the outline counter-clockwise from the corner with the lowest x and y. For an area of 4
// by 2, the outline is 12 long, so a part of 0.5 gives `way` 6 and the opposite corner {2, 1}. A
// part of 1 ends at the first corner again.
Vector2 Emitter::OnEdge(float part) const {
    const Vector2 corner = area / 2;
    const float way = part * 2 * (area.x + area.y);
    if (way < area.x) return {way - corner.x, -corner.y};
    if (way < area.x + area.y) return {corner.x, way - area.x - corner.y};
    if (way < 2 * area.x + area.y) return {corner.x + area.x + area.y - way, corner.y};
    return {-corner.x, corner.y + 2 * area.x + area.y - way};
}

float Emitter::Random(float from, float to) {
    constexpr float largest = static_cast<float>(std::minstd_rand::max());
    return Math::Lerp(from, to, static_cast<float>(m_random()) / largest);
}

template <class T>
const T& Emitter::AnyOf(const std::vector<T>& choice) {
    // `choice` must not be empty, or this would divide by zero.
    return choice[m_random() / 7 % choice.size()];
}

// With three colours, a part of 0.75 gives place 1.5, halfway between the second and the third.
// The limit on the index covers a part of 1 and lists with a single colour.
static Color At(const std::vector<Color>& colors, float part) {
    if (colors.empty()) return {};
    const float place = part * static_cast<float>(colors.size() - 1);
    const size_t from = static_cast<size_t>(place);
    return Lerp(colors[from], colors[std::min(from + 1, colors.size() - 1)], place - std::floor(place));
}

void Emitter::Draw(Drawing::Painter& painter, Color tint) const {
    // Particles that stay behind already have world positions, so the owner's matrix must not be
    // applied again.
    const Matrix3x2 around = staysBehind || !m_owner ? Matrix3x2() : m_owner->WorldMatrix();
    for (const Particle& particle : m_particles) {
        const float part = particle.age / particle.life;
        const float scale = particle.size * (growth.IsEmpty() ? 1 : growth.At(part));
        const Vector2 own = particle.sprite->Size();
        // The cosine imitates a turning sheet: with a flutter of 1, the width is 0 after 0.25
        // seconds and mirrored after 0.5.
        const float width = std::cos(particle.flutter * particle.age * 2 * std::numbers::pi_v<float>);
        painter.Draw(*particle.sprite, around * Matrix3x2::Place(particle.position, particle.turn, {scale * width, scale}),
                     Rect::Around({}, {own.x / own.y, 1}),
                     {.tint = tint * particle.color * At(fading, part), .blend = blend});
    }
}

}
