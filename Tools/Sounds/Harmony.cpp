#include "Tools/Sounds/Harmony.h"

#include <cmath>
#include <map>
#include <stdexcept>
#include <string>

namespace Tools::Sounds {

namespace {

// Removes a note name such as "F#" or "Bb" from the front of the text. Returns its distance from C in half steps: -1 for
// "Cb", 12 for "B#".
int TakeName(std::string_view& text) {
    static const std::map<char, int> letters{{'C', 0}, {'D', 2}, {'E', 4}, {'F', 5}, {'G', 7}, {'A', 9}, {'B', 11}};
    const auto letter = letters.find(text.empty() ? ' ' : text.front());
    if (letter == letters.end()) throw std::runtime_error("no note begins with '" + std::string(text) + "'");
    text.remove_prefix(1);
    int steps = letter->second;
    if (text.starts_with('#'))
        steps += 1;
    else if (text.starts_with('b'))
        steps -= 1;
    else
        return steps;
    text.remove_prefix(1);
    return steps;
}

int TakeNameInChord(std::string_view& text) { return (TakeName(text) + 12) % 12; }

}

float Frequency(Pitch pitch) { return 440 * std::exp2(static_cast<float>(pitch - 69) / 12); }

Pitch ReadPitch(std::string_view text) {
    const int steps = TakeName(text);
    if (text.size() != 1 || text[0] < '0' || text[0] > '9')
        throw std::runtime_error("expected an octave from 0 to 9 after the name of the note, as in \"A4\"");
    return (text[0] - '0' + 1) * 12 + steps;
}

Chord Chord::Read(std::string_view text) {
    static const std::map<std::string_view, std::vector<int>> kinds{{"", {0, 4, 7}},           {"m", {0, 3, 7}},
                                                                    {"7", {0, 4, 7, 10}},      {"m7", {0, 3, 7, 10}},
                                                                    {"maj7", {0, 4, 7, 11}},   {"6", {0, 4, 7, 9}},
                                                                    {"m6", {0, 3, 7, 9}},      {"add9", {0, 4, 7, 14}},
                                                                    {"madd9", {0, 3, 7, 14}},  {"maj9", {0, 4, 7, 11, 14}},
                                                                    {"m9", {0, 3, 7, 10, 14}}, {"9", {0, 4, 7, 10, 14}},
                                                                    {"sus2", {0, 2, 7}},       {"sus4", {0, 5, 7}},
                                                                    {"7sus4", {0, 5, 7, 10}},  {"9sus4", {0, 5, 7, 10, 14}}};
    Chord chord;
    chord.root = chord.bass = TakeNameInChord(text);
    const std::size_t slash = text.find('/');
    if (slash != text.npos) {
        std::string_view bass = text.substr(slash + 1);
        chord.bass = TakeNameInChord(bass);
        text = text.substr(0, slash);
    }
    const auto kind = kinds.find(text);
    if (kind == kinds.end()) throw std::runtime_error("unknown kind of chord '" + std::string(text) + "'");
    chord.tones = kind->second;
    return chord;
}

Pitch Chord::Tone(int number, int octave) const {
    const auto around = [&](int steps) { return (octave + 1) * 12 + (steps < 7 ? steps : steps - 12); };
    if (number == 0) return around(bass);
    const int count = static_cast<int>(tones.size()), index = number - 1;
    return around(root) + tones[static_cast<std::size_t>(index % count)] + 12 * (index / count);
}

Pitch Chord::CloseTone(int number, int octave) const {
    const int lowest = octave * 12 + 7;
    return lowest + (Tone(number, octave) - lowest) % 12;
}

}
