/*
 * Lists the fields of the content settings and turns two raw texts into usable ones: a level file
 * name without its ending, and a server address that is handed out only if its form passes a
 * check.
 */
#include "Game/Services/Foundation/Configuration/Sections/Content.h"

#include <algorithm>

#include "Game/Services/Foundation/Texts/Blank.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Configuration {

RECORD_MEMBERS(LevelMapFileNames, "Game.Services.Configuration.LevelMapFileNames", basic)
RECORD_MEMBERS(CodeData, "Game.Services.Configuration.CodeData", code, levelsCount)
RECORD_MEMBERS(AvailableLocales, "Game.Services.Configuration.AvailableLocales", changeLocale, codes)
RECORD_MEMBERS(ContentDownloadConfig, "Game.Services.Configuration.ContentDownloadConfig", foregroundTimeout,
               backgroundTimeout, baseUrl)

std::string LevelMapFileNames::Basic() const {
    static constexpr std::string_view Ending = ".json";
    if (Texts::IsBlank(basic)) return {};
    // The search ignores case, so "Levels_EN.JSON" gives "Levels_EN". Without a match it returns
    // the end, and the whole name is kept.
    return std::string(basic.begin(), std::ranges::search(basic, Ending, {}, Texts::ToSmall).begin());
}

std::optional<std::string> ContentDownloadConfig::GetDownloadBaseUrl(Velmora::Logging::ILogger& logger) const {
    static constexpr std::string_view AfterScheme = "://";
    const size_t scheme = baseUrl.find(AfterScheme);
    if (Texts::IsBlank(baseUrl)) {
        logger.Error("BaseUrl is empty!");
    } else if (scheme == std::string::npos || scheme == 0 || scheme + AfterScheme.size() == baseUrl.size()) {
        logger.Error("Invalid BaseUrl format: {0}", baseUrl);
    } else {
        return baseUrl;
    }
    return std::nullopt;
}

}
