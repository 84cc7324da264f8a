#pragma once

#include "Tools/Levels/CardWords.h"
#include "Tools/Levels/Language.h"

namespace Tools::Levels {

struct BrokenRule {
    std::string_view rule;
    bool isRefused;                   // false: only listed, because the language has turned the rule off
    std::vector<std::string> faults;  // a line for each fault, with the file and line of the level
};

// Assets/Levels/README.md describes the rules.
std::vector<BrokenRule> FindBrokenRules(const Language& language, CardWords& words);

}
