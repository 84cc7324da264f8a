#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Localization {

// Which weight of a language's own letters stands beside all weights of a base font. MatchSlot: each beside its like.
enum class RemoteFallbackStyle : int32_t { MatchSlot, Regular, Medium, Bold, SemiBold };
ENUM_NAMES(RemoteFallbackStyle, MatchSlot, Regular, Medium, Bold, SemiBold)

// The weights of a typeface, by their files in assets/fonts. It need not have all.
struct FontFamily {
    std::string regular;
    std::string medium;
    std::string bold;
    std::string semiBold;
    RemoteFallbackStyle fallbackStyleOverride = RemoteFallbackStyle::MatchSlot;
    RECORD(FontFamily);
};

// The letters of one language.
struct FontFamilySettings {
    FontFamily family;
    RECORD(FontFamilySettings);
};

struct FontsConfig {
    std::vector<FontFamily> rootFonts;              // what the game is written in
    std::vector<std::string> remoteFontLocaleKeys;  // the languages that need more letters
    std::string remoteFontSettingsNameFormat = "RemoteFontSettings{0}";
    RECORD(FontsConfig);

    bool IsFontBundleRemote(std::string_view locale) const;
    // The address of a language's FontFamilySettings: "RemoteFontSettingsJA".
    std::string GetRemoteFontSettingsName(std::string_view locale) const;
    // Those of all languages whose fonts are downloaded.
    std::vector<std::string> GetAllRemoteFontSettingsNames() const;
};

}
