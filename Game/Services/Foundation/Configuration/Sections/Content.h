#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Velmora::Logging {
class ILogger;
}

namespace Game::Services::Configuration {

// Name of the file that lists the levels of one language in the order of play.
struct LevelMapFileNames {
    std::string basic;
    RECORD(LevelMapFileNames);

    // The name without the ending ".json". Empty if no name is set.
    std::string Basic() const;
};

struct CodeData {
    std::string code;         // "en"; case-insensitive
    int32_t levelsCount = 0;  // players who have won this many levels cannot switch to this language
    RECORD(CodeData);
};

struct AvailableLocales {
    bool changeLocale = false;  // shows the choice of a language in the settings
    std::vector<CodeData> codes;
    RECORD(AvailableLocales);
};

// Server for levels and asset bundles. Timeouts are in seconds.
struct ContentDownloadConfig {
    int32_t foregroundTimeout = 0;  // while the player waits for the download
    int32_t backgroundTimeout = 0;  // for levels that are downloaded ahead
    std::string baseUrl;
    RECORD(ContentDownloadConfig);

    // Logs an error and returns nullopt if the URL is empty or has no scheme or host.
    std::optional<std::string> GetDownloadBaseUrl(Velmora::Logging::ILogger& logger) const;
};

}
