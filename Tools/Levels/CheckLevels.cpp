// check-levels ASSETS FONTS [LANGUAGE]: lists the rules that levels break, in one language or in all. Returns 1 if the
// build would refuse the levels, or after an error.

#include "Tools/Levels/LevelRules.h"

#include <strings.h>
#include <algorithm>
#include <cstdio>
#include <cstring>

int main(int count, char** arguments) {
    using namespace Tools::Levels;
    if (count < 3 || count > 4) {
        std::fputs("Usage: check-levels ASSETS FONTS [LANGUAGE]\n", stderr);
        return 2;
    }
    try {
        const std::filesystem::path assets = arguments[1];
        auto languages = FindLanguages(assets / "Levels");
        if (count == 4) {
            std::erase_if(languages,
                          [&](const auto& folder) { return strcasecmp(folder.filename().c_str(), arguments[3]) != 0; });
            if (languages.empty()) throw std::runtime_error(std::string("there are no levels in ") + arguments[3]);
        }
        CardWords words(assets, arguments[2]);
        bool isRefused = false;
        for (const auto& folder : languages) {
            const auto broken = FindBrokenRules(ReadLanguage(folder), words);
            if (broken.empty()) std::printf("%s keeps all rules.\n", folder.filename().c_str());
            for (const BrokenRule& rule : broken) {
                isRefused |= rule.isRefused;
                std::printf("%s, %s: %zu%s\n", folder.filename().c_str(), std::string(rule.rule).c_str(), rule.faults.size(),
                            rule.isRefused ? ", refused by the build" : "");
                for (const std::string& fault : rule.faults) std::printf("  %s\n", fault.c_str());
            }
        }
        return isRefused ? 1 : 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
