#include "Game/Services/Content/Levels/Content/ContentFile.h"

#include <algorithm>

#include "Engine/Web/Request.h"
#include "Game/Services/Foundation/Texts/Blank.h"

namespace Game::Services::Levels::Content {

static constexpr std::string_view ProjectFolderName = "quillbrook";
static constexpr std::string_view Platform = "android";

template <class Take>
static bool ForEachSegment(std::string_view name, Take take) {
    for (size_t start = 0; start <= name.size();) {
        const size_t end = std::min(name.find('/', start), name.size());
        if (!take(name.substr(start, end - start))) return false;
        start = end + 1;
    }
    return true;
}

static bool IsLocaleLetter(char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') || (letter >= '0' && letter <= '9') ||
           letter == '-' || letter == '_';
}

std::optional<ContentFile> ContentFile::Find(std::string_view localeCode, std::string_view fullName) {
    const bool isLocale = !localeCode.empty() && std::ranges::all_of(localeCode, IsLocaleLetter);
    const bool isName =
        !Texts::IsBlank(fullName) && fullName.find_first_of(std::string_view("\\\0", 2)) == std::string_view::npos &&
        ForEachSegment(fullName,
                       [](std::string_view segment) { return !segment.empty() && segment != "." && segment != ".."; });
    if (!isLocale || !isName) return std::nullopt;
    std::string locale(localeCode);
    for (char& letter : locale) {
        if (letter >= 'a' && letter <= 'z') letter = static_cast<char>(letter - 'a' + 'A');
    }
    return ContentFile(std::move(locale), std::string(fullName));
}

std::string ContentFile::UrlBelow(std::string_view baseUrl) const {
    std::string url(baseUrl);
    const auto append = [&url](std::string_view segment) {
        if (!url.ends_with('/')) url += '/';
        url += Engine::Web::Escape(segment);
        return true;
    };
    for (const std::string_view segment : {ProjectFolderName, Platform, std::string_view(m_locale)}) append(segment);
    ForEachSegment(m_fullName, append);
    return url;
}

}
