#include "Tools/Levels/AmbiguousWords.h"

#include "Engine/Drawing/Utf8.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <ranges>
#include <set>
#include <stdexcept>
#include <unordered_map>

namespace Tools::Levels {

namespace {

constexpr std::string_view Gap = "___";
constexpr size_t WordsOfKnownCategory = 3;
constexpr std::ptrdiff_t LevelsUntilForgotten = 100;

// Splits a text into words of capital letters. Removes accents, except where they make another letter, such as Ñ.
std::vector<std::string> LettersOf(std::string_view text) {
    constexpr std::u32string_view Accented = U"ÁÀÂÉÈÊÍÌÎÓÒÔÚÙÛÇ";
    constexpr std::string_view Plain = "AAAEEEIIIOOOUUUC";
    std::vector<std::string> words(1);
    const std::string card = ToCard(text);
    for (std::string_view rest = card; !rest.empty();) {
        const std::string_view before = rest;
        const char32_t character = Engine::Drawing::NextCharacter(rest);
        if (const size_t accented = Accented.find(character); accented != std::u32string_view::npos) {
            words.back() += Plain[accented];
        } else if ((character >= U'A' && character <= U'Z') || (character >= U'À' && character <= U'Þ')) {
            words.back() += before.substr(0, before.size() - rest.size());
        } else if (character == U' ' && !words.back().empty()) {
            words.emplace_back();
        }
    }
    if (words.back().empty()) words.pop_back();
    return words;
}

std::string Join(std::span<const std::string> words) {
    std::string joined;
    for (const std::string& word : words) joined += word;
    return joined;
}

// A hint in a category's name, such as "An animal hides inside": each word of the category contains one of `letters`,
// such as "ANT", at `place`.
struct Clue {
    enum { Inside, Start, End, Rhyme } place;
    std::vector<std::string> letters;
};

bool IsVowel(char letter) { return std::string_view("AEIOU").find(letter) != std::string_view::npos; }

bool Has(const std::vector<std::string>& word, std::string_view letters, decltype(Clue::place) place) {
    const std::string whole = Join(word);
    switch (place) {
        case Clue::Inside:
            return std::ranges::any_of(word, [&](const auto& part) { return part.find(letters) != std::string::npos; });
        case Clue::Start:
            return whole.starts_with(letters);
        case Clue::End:
            return whole.ends_with(letters);
        case Clue::Rhyme:
            // "Boat" ends like "hat" but does not rhyme with it, so the letter before the shared ending must not be a
            // vowel.
            return whole.ends_with(letters) && whole.size() > letters.size() &&
                   !IsVowel(whole[whole.size() - letters.size() - 1]);
    }
    return false;
}

std::string FindIn(const std::vector<std::string>& word, const Clue& clue) {
    const auto found =
        std::ranges::find_if(clue.letters, [&](const auto& letters) { return Has(word, letters, clue.place); });
    return found == clue.letters.end() ? std::string() : *found;
}

// The endings of words that rhyme with `rhyme`, derived from the category's own words. For "ratón", the word "camión"
// gives ON and ION. ON finds words such as "jabón". ION is needed to find "avión", because `Has` accepts no vowel
// before an ending.
std::vector<std::string> EndingsOf(const std::string& rhyme, const CategoryText& category) {
    std::set<std::string> endings;
    for (const WordText& word : category.words) {
        if (word.isPicture) continue;
        const std::string other = Join(LettersOf(word.text));
        auto start = std::ranges::mismatch(std::views::reverse(other), std::views::reverse(rhyme)).in1.base();
        if (other.end() - start < 2 || !IsVowel(*start)) continue;
        endings.emplace(start, other.end());
        while (start != other.begin() && IsVowel(start[-1])) --start;
        endings.emplace(start, other.end());
    }
    return {endings.begin(), endings.end()};
}

// The words that `name` can mean. "An animal" means all animals in the language's notes. A name that is not in the
// notes means its last word: "a pea" means "pea".
std::vector<std::string> ReadHidden(std::span<const std::string> name, const LanguageNotes& notes) {
    for (auto rest = name; !rest.empty(); rest = rest.subspan(1)) {
        for (const ThingsInWords& things : notes.things) {
            if (Join(LettersOf(things.name)) == Join(rest)) return LettersOf(things.words);
        }
    }
    return {name.back()};
}

std::optional<Clue> ReadClue(const CategoryText& category, const LanguageNotes& notes) {
    const std::vector<std::string> name = LettersOf(category.name);
    for (const LetterRiddle& riddle : notes.riddles) {
        const size_t star = riddle.name.find('*');
        const auto before = LettersOf(riddle.name.substr(0, star)), after = LettersOf(riddle.name.substr(star + 1));
        if (name.size() <= before.size() + after.size() ||
            !std::ranges::equal(before, std::span(name).first(before.size())) ||
            !std::ranges::equal(after, std::span(name).last(after.size()))) {
            continue;
        }
        const auto hidden = std::span(name).subspan(before.size(), name.size() - before.size() - after.size());
        if (riddle.place == "rhyme") return Clue{Clue::Rhyme, EndingsOf(hidden.back(), category)};
        const auto place = riddle.place == "start" ? Clue::Start : riddle.place == "end" ? Clue::End : Clue::Inside;
        return Clue{place, ReadHidden(hidden, notes)};
    }
    return std::nullopt;
}

std::string Describe(const LevelText& level, const WordText& word, const CategoryText& own, const CategoryText& other,
                     const std::string& why) {
    return level.place + ": \"" + word.text + "\" (" + own.name + ") also fits \"" + other.name + "\": " + why;
}

template <class Visit>
void ForWordsOutside(const LevelText& level, const CategoryText& category, const Visit& visit) {
    for (const CategoryText& own : level.categories) {
        if (&own == &category) continue;
        for (const WordText& word : own.words) {
            if (!word.isPicture) visit(word, own);
        }
    }
}

// Finds words that also fit the gap of another category, such as "House" in "___ boat".
std::vector<std::string> FindJoined(const Language& language) {
    const JoinedWords& rules = language.notes.joined;
    if (rules.list.empty()) return {};
    // Key: a joined word, such as "HOUSEBOAT". Value: the message to report if the word list contains the key.
    std::unordered_multimap<std::string, std::string> joined;
    for (const LevelText& level : language.levels) {
        for (const CategoryText& category : level.categories) {
            const size_t gap = category.name.find(Gap);
            if (gap == std::string::npos) continue;
            const std::string before = category.name.substr(0, gap), after = category.name.substr(gap + Gap.size());
            if (!rules.acrossSpaces && (before.ends_with(' ') || after.starts_with(' '))) continue;
            ForWordsOutside(level, category, [&](const WordText& word, const CategoryText& own) {
                const std::vector<std::string> letters = LettersOf(word.text);
                if (letters.size() != 1) return;
                const std::string whole = Join(LettersOf(before)) + letters.front() + Join(LettersOf(after));
                joined.emplace(whole, Describe(level, word, own, category, whole));
            });
        }
    }
    std::ifstream list(rules.list);
    if (!list) throw std::runtime_error(rules.list + ": could not be read");
    std::set<std::string> found;
    for (std::string word; std::getline(list, word);) {
        if (!rules.withCapitals && word < "a") continue;
        const auto [first, last] = joined.equal_range(Join(LettersOf(word)));
        for (auto it = first; it != last; ++it) found.insert(it->second);
    }
    return {found.begin(), found.end()};
}

}

std::vector<std::string> FindAmbiguousWords(const Language& language) {
    std::vector<std::string> found = FindJoined(language);
    for (const LevelText& level : language.levels) {
        for (const CategoryText& category : level.categories) {
            const auto clue = ReadClue(category, language.notes);
            if (!clue) continue;
            ForWordsOutside(level, category, [&](const WordText& word, const CategoryText& own) {
                const std::string why = FindIn(LettersOf(word.text), *clue);
                if (!why.empty()) found.push_back(Describe(level, word, own, category, why));
            });
        }
    }
    return found;
}

std::vector<std::string> FindRenamedCategories(std::span<const LevelText> levels) {
    std::vector<std::string> found;
    using Place = std::pair<const LevelText*, const CategoryText*>;
    std::unordered_map<std::string, std::vector<Place>> places;  // for each word, the categories that contain it
    for (const LevelText& level : levels) {
        for (const CategoryText& category : level.categories) {
            std::map<Place, std::vector<std::string>> shared;
            for (const WordText& word : category.words) {
                std::vector<Place>& known = places[ToUnbrokenCard(word.text)];
                for (const Place& place : known) shared[place].push_back(word.text);
                known.emplace_back(&level, &category);
            }
            for (const auto& [place, words] : shared) {
                const size_t allButOne = std::max(category.words.size(), place.second->words.size()) - 1;
                if (words.size() < std::max(WordsOfKnownCategory, allButOne)) continue;
                if (&level - place.first >= LevelsUntilForgotten) continue;
                std::string line = level.place + ": \"" + category.name + "\" has the same words as \"" +
                                   place.second->name + "\" in level " + std::to_string(place.first->number) + ":";
                for (const std::string& word : words) line += " " + word;
                found.push_back(line);
            }
        }
    }
    return found;
}

}
