#include "Tools/Sounds/Synthesiser.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <complex>
#include <cstdint>
#include <numbers>

namespace Tools::Sounds {

namespace {

constexpr float rate = sampleRate;
// Number of samples after which frequency and loudness are calculated again.
constexpr int block = 32;
constexpr float twoPi = 2 * std::numbers::pi_v<float>;

// Loudness of a part of a note at `time` seconds after its start, from 0 to 1.
float Envelope(const Instrument& instrument, const Instrument::Part& part, const Note& note, float time) {
    const float fade = std::exp(-6.9f * time / part.decay);
    const float rise = std::min(1.0f, time / instrument.attack);
    // Smooths the start and the end of the rise. The corners of a linear rise would be audible in long notes.
    const float attack = rise * rise * (3 - 2 * rise);
    if (instrument.release == 0 || time < note.length) return attack * fade;
    const float rest = std::max(0.0f, 1 - (time - note.length) / instrument.release);
    return attack * fade * rest * rest;
}

float Duration(const Instrument& instrument, const Instrument::Part& part, const Note& note) {
    const float ringing = part.decay + instrument.attack;
    return instrument.release == 0 ? ringing : std::min(ringing, note.length + instrument.release);
}

float FrequencyAt(const Note& note, float time) {
    if (note.frequency == note.lastFrequency || note.length <= 0) return note.frequency;
    return note.frequency * std::pow(note.lastFrequency / note.frequency, std::min(1.0f, time / note.length));
}

// Noise from a fixed seed, so that a recipe always gives the same sound.
class Noise {
public:
    float Next() {
        m_state = m_state * 1664525u + 1013904223u;
        return static_cast<float>(static_cast<std::int32_t>(m_state)) / 2147483648.0f;
    }

private:
    std::uint32_t m_state = 1;
};

class BandPassFilter {
public:
    void Tune(float frequency, float width) {
        m_step = 2 * std::sin(std::numbers::pi_v<float> * std::min(frequency, rate / 7) / rate);
        m_damping = std::clamp(width, 0.05f, 1.8f);
    }
    float Filter(float sample) {
        m_low += m_step * m_band;
        const float high = sample - m_low - m_damping * m_band;
        m_band += m_step * high;
        return m_band * m_damping;
    }

private:
    float m_step = 0, m_damping = 1, m_low = 0, m_band = 0;
};

// A delay with feedback. Each repetition is duller than the one before.
class Comb {
public:
    // The echo repeats every `length` samples, and is inaudible after `seconds`.
    Comb(int length, float seconds)
        : m_line(static_cast<std::size_t>(length)),
          m_feedback(std::exp(-6.9f * static_cast<float>(length) / rate / seconds)) {}
    float Next(float sample) {
        float& slot = m_line[m_position];
        m_position = (m_position + 1) % m_line.size();
        const float heard = slot;
        m_dull += 0.45f * (heard - m_dull);
        slot = sample + m_dull * m_feedback;
        return heard;
    }

private:
    Samples m_line;
    std::size_t m_position = 0;
    float m_feedback, m_dull = 0;
};

// An all-pass filter, which spreads a sound in time without changing its tone colour.
class Diffuser {
public:
    explicit Diffuser(int length) : m_line(static_cast<std::size_t>(length)) {}
    float Next(float sample) {
        float& slot = m_line[m_position];
        m_position = (m_position + 1) % m_line.size();
        const float heard = slot - 0.5f * sample;
        slot = sample + 0.5f * heard;
        return heard;
    }

private:
    Samples m_line;
    std::size_t m_position = 0;
};

}

void Play(const Instrument& instrument, const Note& note, Samples& samples) {
    const auto first = static_cast<std::size_t>(std::lround(note.start * rate));
    for (const Instrument::Part& part : instrument.parts) {
        // Skips tones that are too high for the sample rate. They would be heard at wrong frequencies.
        if (!part.isNoise && note.frequency * part.ratio > rate * 0.4f) continue;
        const int count = static_cast<int>(Duration(instrument, part, note) * rate);
        std::size_t position = first % samples.size();
        std::complex<float> turning(0, -1);
        Noise noise;
        // Filters the noise twice, so that it does not hiss.
        BandPassFilter band, again;
        float loudness = 0;
        for (int start = 0; start < count; start += block) {
            const float time = static_cast<float>(start) / rate;
            const float frequency = FrequencyAt(note, time) * part.ratio;
            const std::complex<float> turn = std::polar(1.0f, twoPi * frequency / rate);
            if (part.isNoise) {
                band.Tune(frequency, part.width);
                again.Tune(frequency, part.width);
            }
            const float next =
                note.loudness * part.loudness * Envelope(instrument, part, note, static_cast<float>(start + block) / rate);
            const float change = (next - loudness) / block;
            for (int i = 0; i < block; ++i) {
                loudness += change;
                turning *= turn;
                samples[position] +=
                    loudness * (part.isNoise ? again.Filter(band.Filter(noise.Next())) * 4 : turning.real());
                if (++position == samples.size()) position = 0;
            }
            turning /= std::abs(turning);
        }
    }
}

void AddReverb(Samples& samples, float amount, float seconds, Ending ending) {
    std::array combs{Comb(1213, seconds), Comb(1361, seconds), Comb(1499, seconds),
                     Comb(1687, seconds), Comb(1933, seconds), Comb(2251, seconds)};
    std::array diffusers{Diffuser(557), Diffuser(347), Diffuser(113)};
    // Renders a loop twice, so that its beginning has the echo of its end.
    for (int round = ending == Ending::Loop ? 0 : 1; round < 2; ++round) {
        for (float& sample : samples) {
            float echo = 0;
            for (Comb& comb : combs) echo += comb.Next(sample) * 0.2f;
            for (Diffuser& diffuser : diffusers) echo = diffuser.Next(echo);
            if (round == 1) sample += echo * amount;
        }
    }
}

float Loudness(const Samples& samples) {
    constexpr std::size_t window = sampleRate / 20;
    float low = 0, smooth = 0, loudest = 0, sum = 0;
    Samples squares(samples.size() + window);
    for (std::size_t i = 0; i < squares.size(); ++i) {
        const float sample = i < samples.size() ? samples[i] : 0;
        low += 0.05f * (sample - low);
        smooth += 0.6f * (sample - low * 0.8f - smooth);
        squares[i] = smooth * smooth;
        sum += squares[i] - (i >= window ? squares[i - window] : 0);
        loudest = std::max(loudest, sum);
    }
    return std::sqrt(loudest / window);
}

}
