#pragma once

#include "Tools/Levels/CardWords.h"
#include "Tools/Levels/Language.h"

namespace Tools::Levels {

struct BrokenRule {
    std::string_view rule;
    bool isRefused;                   // or listed only, until the language keeps the rule
    std::vector<std::string> faults;  // a line for each, with the place of its level
};

// Holds the levels of a language against all rules that a program can judge. Assets/Levels/README.md has them in words.
std::vector<BrokenRule> FindBrokenRules(const Language& language, CardWords& words);

}
