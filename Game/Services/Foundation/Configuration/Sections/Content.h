#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Velmora::Logging {
class ILogger;
}

// Which levels there are, and where they come from.
namespace Game::Services::Configuration {

// The files that list the levels of one language in the order of play.
struct LevelMapFileNames {
    std::string basic;
    RECORD(LevelMapFileNames);

    // The name without ".json", which it may or may not have; empty if there is none.
    std::string Basic() const;
};

struct CodeData {
    std::string code;         // "en", in letters of any size
    int32_t levelsCount = 0;  // whoever is further than that cannot change to this language
    RECORD(CodeData);
};

// The languages that a player can choose.
struct AvailableLocales {
    bool changeLocale = false;  // there is a choice in the settings
    std::vector<CodeData> codes;
    RECORD(AvailableLocales);
};

// Where levels and large pictures are downloaded from, and how long that may take in seconds.
struct ContentDownloadConfig {
    int32_t foregroundTimeout = 0;  // while the player waits
    int32_t backgroundTimeout = 0;  // for the levels after this one
    std::string baseUrl;
    RECORD(ContentDownloadConfig);

    // The address, or none, and a word in the log, if it is no whole one.
    std::optional<std::string> GetDownloadBaseUrl(Velmora::Logging::ILogger& logger) const;
};

}
