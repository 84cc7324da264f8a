#include "Game/Services/Content/Localization/LocaleCodes.h"

#include <algorithm>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Localization::LocaleCodes {

std::string ToIso639Set1(std::string_view localeCode) {
    std::string language(localeCode.substr(0, localeCode.find('-', 1)));
    if (language.size() != 2) return std::string(DefaultCode);
    std::ranges::transform(language, language.begin(), Texts::ToSmall);
    return language;
}

std::string_view OfDeviceLanguage(std::string_view language) {
    static constexpr std::pair<std::string_view, std::string_view> Codes[] = {
        {"Arabic", "ar"},
        {"Russian", "ru"},
        {"Belarusian", "ru"},
        {"Spanish", "es"},
        {"Catalan", "es"},
        {"Chinese", "zh"},
        {"ChineseSimplified", "zh"},
        {"ChineseTraditional", "zh"},
        {"Czech", "ch"},  // "cs" would be correct; it makes no difference, because the game is not available in Czech
        {"Dutch", "nl"},
        {"French", "fr"},
        {"German", "de"},
        {"Italian", "it"},
        {"Japanese", "ja"},
        {"Korean", "ko"},
        {"Polish", "pl"},
        {"Portuguese", "pt"},
        {"Turkish", "tr"},
    };
    const auto found = std::ranges::find(Codes, language, [](const auto& entry) { return entry.first; });
    return found == std::end(Codes) ? DefaultCode : found->second;
}

}
