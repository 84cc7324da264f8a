#include "Tools/Sounds/Recipes.h"

#include "Tools/Sounds/Harmony.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <functional>
#include <iterator>
#include <random>
#include <sstream>
#include <stdexcept>

namespace Tools::Sounds {

namespace {

using Words = std::vector<std::string>;

void ForEachLine(const std::filesystem::path& file, const std::function<void(const Words&)>& read) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error(file.string() + ": could not be read");
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
        // A "#" starts a comment at the beginning of a line or after a space. Elsewhere it belongs to a note, such as
        // "F#5".
        if (line.starts_with('#')) continue;
        std::istringstream text(line.substr(0, line.find(" #")));
        const Words words{std::istream_iterator<std::string>(text), {}};
        if (words.empty()) continue;
        try {
            read(words);
        } catch (const std::exception& error) {
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + error.what());
        }
    }
}

float Number(const Words& words, std::size_t index) {
    if (index < words.size()) {
        char* end = nullptr;
        const float number = std::strtof(words[index].c_str(), &end);
        if (*end == 0) return number;
    }
    throw std::runtime_error("expected a number");
}

float ReadFrequency(const std::string& text) {
    return std::isdigit(static_cast<unsigned char>(text.front())) ? std::stof(text) : Frequency(ReadPitch(text));
}

// Throws if a step of a score, such as "A4+C5", has a wrong note.
void CheckNotes(const std::string& step) {
    if (step == "-" || step == ".") return;
    std::istringstream together(step);
    for (std::string tone; std::getline(together, tone, '+');) {
        if (!std::isdigit(static_cast<unsigned char>(tone[0]))) ReadPitch(tone);
    }
}

void ScaleTo(float loudness, Samples& samples) {
    const float now = Loudness(samples);
    if (now == 0) throw std::runtime_error("the sound is silent");
    float factor = loudness / now;
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    // Several sounds can play at once, so a single one must not use the full range.
    factor = std::min(factor, 0.7f / peak);
    for (float& sample : samples) sample *= factor;
}

void CutSilence(Samples& samples) {
    std::size_t end = samples.size();
    while (end > 0 && std::abs(samples[end - 1]) < 0.001f) --end;
    samples.resize(end);
    const std::size_t fade = std::min<std::size_t>(end, sampleRate / 50);
    for (std::size_t i = 0; i < fade; ++i) samples[end - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
}

}

Recipes::Recipes(const std::filesystem::path& instruments) {
    Instrument* instrument = nullptr;
    ForEachLine(instruments, [&](const Words& words) {
        const std::string& what = words[0];
        if (what == "instrument") {
            instrument = &m_instruments[words.at(1)];
        } else if (!instrument) {
            throw std::runtime_error("expected \"instrument NAME\" first");
        } else if (what == "attack") {
            instrument->attack = Number(words, 1);
        } else if (what == "release") {
            instrument->release = Number(words, 1);
        } else if (what == "tone") {
            instrument->parts.push_back({false, Number(words, 1), Number(words, 2), Number(words, 3)});
        } else if (what == "noise") {
            instrument->parts.push_back({true, Number(words, 1), Number(words, 2), Number(words, 3), Number(words, 4)});
        } else {
            throw std::runtime_error("unknown property '" + what + "'");
        }
    });
}

const Instrument& Recipes::Find(const std::string& name) const {
    const auto found = m_instruments.find(name);
    if (found == m_instruments.end()) throw std::runtime_error("there is no instrument '" + name + "'");
    return found->second;
}

std::vector<Sound> Recipes::PlayEffects(const std::filesystem::path& table) const {
    struct Effect {
        std::string name;
        float loudness;
        std::vector<std::pair<const Instrument*, Note>> notes;
    };
    std::vector<Effect> effects;
    ForEachLine(table, [&](const Words& words) {
        if (words[0] == "sound") {
            const auto same = std::count_if(effects.begin(), effects.end(), [&](const Effect& effect) {
                return effect.name.substr(0, effect.name.find('.')) == words.at(1);
            });
            const std::string name = words.at(1) + (same ? "." + std::to_string(same + 1) : "");
            effects.push_back({name, words.size() > 2 ? Number(words, 2) : 1, {}});
            return;
        }
        if (effects.empty() || words.size() < 4)
            throw std::runtime_error("expected \"sound NAME\", then lines of TIME INSTRUMENT NOTE LOUDNESS [LENGTH]");
        Note note;
        note.start = Number(words, 0);
        const std::string& pitch = words[2];
        const std::size_t slide = pitch.find('>');
        note.frequency = ReadFrequency(pitch.substr(0, slide));
        note.lastFrequency = slide == pitch.npos ? note.frequency : ReadFrequency(pitch.substr(slide + 1));
        note.loudness = Number(words, 3);
        note.length = words.size() > 4 ? Number(words, 4) : 0;
        effects.back().notes.push_back({&Find(words[1]), note});
    });

    std::vector<Sound> sounds;
    for (const Effect& effect : effects) {
        constexpr std::size_t longest = 6 * sampleRate;
        Samples samples(longest);
        for (const auto& [instrument, note] : effect.notes) Play(*instrument, note, samples);
        AddReverb(samples, 0.12f, 0.35f, Ending::Silence);
        try {
            ScaleTo(0.14f * effect.loudness, samples);
        } catch (const std::exception& error) {
            throw std::runtime_error(table.string() + ": " + effect.name + ": " + error.what());
        }
        CutSilence(samples);
        sounds.push_back({effect.name, std::move(samples)});
    }
    return sounds;
}

Sound Recipes::PlayMusic(const std::filesystem::path& score) const {
    struct Part {
        const Instrument* instrument;
        float loudness;
        int octave;
        // Each bar is a list of steps of equal length. A step is a note, tones of the chord such as "1+3+5", "-" to
        // hold the last note, or "." for silence.
        std::vector<Words> bars;
    };
    struct Section {
        std::vector<Chord> chords;
        std::vector<Part> parts;
    };
    std::map<std::string, Section> sections;
    Section* section = nullptr;
    Words form;
    float tempo = 80, room = 0.2f, loudness = 1;
    ForEachLine(score, [&](const Words& words) {
        if (words[0] == "tempo")
            tempo = Number(words, 1);
        else if (words[0] == "room")
            room = Number(words, 1);
        else if (words[0] == "loudness")
            loudness = Number(words, 1);
        else if (words[0] == "form")
            form.assign(words.begin() + 1, words.end());
        else if (words[0] == "section")
            section = &sections[words.at(1)];
        else if (!section)
            throw std::runtime_error("expected \"section NAME\" first");
        else if (words[0] == "chords") {
            for (std::size_t i = 1; i < words.size(); ++i) section->chords.push_back(Chord::Read(words[i]));
        } else {
            Part part{&Find(words[0]), Number(words, 1), static_cast<int>(Number(words, 2)), {{}}};
            for (std::size_t i = 3; i < words.size(); ++i) {
                if (words[i] == "|") {
                    part.bars.emplace_back();
                } else {
                    CheckNotes(words[i]);
                    part.bars.back().push_back(words[i]);
                }
            }
            section->parts.push_back(std::move(part));
        }
    });

    const float bar = 4 * 60 / tempo;
    std::size_t bars = 0;
    for (const std::string& name : form) {
        if (!sections.contains(name)) throw std::runtime_error(score.string() + ": there is no section " + name);
        bars += sections.at(name).chords.size();
    }
    if (bars == 0) throw std::runtime_error(score.string() + ": \"form\" is missing, or its sections have no chords");
    Samples samples(static_cast<std::size_t>(static_cast<float>(bars) * bar * sampleRate));

    // Small random differences in time and loudness make the music sound less mechanical.
    std::minstd_rand random;
    const auto about = [&](float middle, float range) {
        return middle + range * (static_cast<float>(random() % 2001) / 1000 - 1);
    };
    float start = 0;
    for (const std::string& name : form) {
        const Section& played = sections.at(name);
        for (std::size_t i = 0; i < played.chords.size(); ++i, start += bar) {
            for (const Part& part : played.parts) {
                const Words& steps = part.bars[i % part.bars.size()];
                const float step = bar / static_cast<float>(steps.size());
                for (std::size_t at = 0; at < steps.size(); ++at) {
                    if (steps[at] == "-" || steps[at] == ".") continue;
                    std::size_t end = at + 1;
                    while (end < steps.size() && steps[end] == "-") ++end;
                    const bool isStack = steps[at].find('+') != std::string::npos;
                    std::istringstream together(steps[at]);
                    for (std::string tone; std::getline(together, tone, '+');) {
                        const Chord& chord = played.chords[i];
                        const float frequency =
                            Frequency(!std::isdigit(static_cast<unsigned char>(tone[0])) ? ReadPitch(tone)
                                      : isStack ? chord.CloseTone(std::stoi(tone), part.octave)
                                                : chord.Tone(std::stoi(tone), part.octave));
                        const float when = start + static_cast<float>(at) * step;
                        Play(*part.instrument,
                             {.start = std::max(0.0f, about(when, 0.006f)),
                              .length = static_cast<float>(end - at) * step,
                              .frequency = frequency,
                              .lastFrequency = frequency,
                              .loudness = about(part.loudness, part.loudness * 0.12f)},
                             samples);
                    }
                }
            }
        }
    }
    AddReverb(samples, room, 1.6f, Ending::Loop);
    ScaleTo(0.1f * loudness, samples);
    return {score.stem().string(), std::move(samples)};
}

}
