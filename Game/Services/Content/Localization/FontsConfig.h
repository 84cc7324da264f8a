#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Localization {

// Some languages need an additional font for characters that the standard fonts do not have. RemoteFallbackStyle is the
// weight of these characters. MatchSlot: the same weight as the rest of the text.
enum class RemoteFallbackStyle : int32_t { MatchSlot, Regular, Medium, Bold, SemiBold };
ENUM_NAMES(RemoteFallbackStyle, MatchSlot, Regular, Medium, Bold, SemiBold)

// The weights of a typeface, as file names in assets/fonts without ".ttf". Missing weights are empty.
struct FontFamily {
    std::string regular;
    std::string medium;
    std::string bold;
    std::string semiBold;
    RemoteFallbackStyle fallbackStyleOverride = RemoteFallbackStyle::MatchSlot;  // ignored in additional fonts
    RECORD(FontFamily);
};

// The additional font for one language.
struct FontFamilySettings {
    FontFamily family;
    RECORD(FontFamilySettings);
};

struct FontsConfig {
    std::vector<FontFamily> rootFonts;              // the standard fonts of the game
    std::vector<std::string> remoteFontLocaleKeys;  // languages that need additional fonts
    std::string remoteFontSettingsNameFormat = "RemoteFontSettings{0}";
    RECORD(FontsConfig);

    bool IsFontBundleRemote(std::string_view locale) const;
    // The address of a language's FontFamilySettings, for example "RemoteFontSettingsJA".
    std::string GetRemoteFontSettingsName(std::string_view locale) const;
    std::vector<std::string> GetAllRemoteFontSettingsNames() const;
};

}
