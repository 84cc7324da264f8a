#include "Game/Services/Content/Localization/FontsConfig.h"

#include <algorithm>

#include "Engine/Text/Texts.h"
#include "Game/Services/Foundation/Texts/Capitals.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Localization {

RECORD_MEMBERS(FontFamily, "Game.Services.Localization.FontFamily", regular, medium, bold, semiBold, fallbackStyleOverride)
RECORD_MEMBERS(FontFamilySettings, "Game.Services.Localization.FontFamilySettings", family)
RECORD_MEMBERS(FontsConfig, "Game.Services.Localization.FontsConfig", rootFonts, remoteFontLocaleKeys,
               remoteFontSettingsNameFormat)

bool FontsConfig::IsFontBundleRemote(std::string_view locale) const {
    return std::ranges::any_of(remoteFontLocaleKeys,
                               [&](const std::string& key) { return Texts::EqualIgnoringCase(key, locale); });
}

std::string FontsConfig::GetRemoteFontSettingsName(std::string_view locale) const {
    return Engine::FillIn(remoteFontSettingsNameFormat, {Texts::ToCapitals(locale)});
}

std::vector<std::string> FontsConfig::GetAllRemoteFontSettingsNames() const {
    std::vector<std::string> names;
    for (const std::string& key : remoteFontLocaleKeys) names.push_back(GetRemoteFontSettingsName(key));
    return names;
}

}
