#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Game::Services::Levels::Content {

// A file among the content of a language, such as "42.assetbundle" of "en". These names come from servers and from
// configuration. Every path and every address is made here, and none leads out of the folder of the language.
class ContentFile {
public:
    static constexpr std::string_view BundleExtension = ".assetbundle";
    static constexpr std::string_view JsonExtension = ".json";

    // None if a name is missing or could lead elsewhere. A language is letters, digits, "-" and "_"; a file may lie in a
    // folder, but there is no "..", no "." and no "/" at either end.
    static std::optional<ContentFile> Find(std::string_view localeCode, std::string_view fullName);

    // In capitals, as folders have it.
    const std::string& Locale() const { return m_locale; }
    const std::string& FullName() const { return m_fullName; }
    // Levels come in bundles, lists of them as JSON.
    bool IsBundle() const { return m_fullName.ends_with(BundleExtension); }
    // By which testers see whether the server can be reached. It is kept as it comes, whatever it holds.
    bool IsReachabilityTest() const { return m_fullName.find("SERVER_REACHABILITY_TEST") != std::string::npos; }

    std::filesystem::path PathBelow(const std::filesystem::path& contentRoot) const {
        return contentRoot / m_locale / m_fullName;
    }
    std::string UrlBelow(std::string_view baseUrl) const;

    // Another file of the same language, by a name of our own.
    ContentFile Beside(std::string_view fullName) const { return {m_locale, std::string(fullName)}; }

private:
    ContentFile(std::string locale, std::string fullName) : m_locale(std::move(locale)), m_fullName(std::move(fullName)) {}

    std::string m_locale;
    std::string m_fullName;
};

}
