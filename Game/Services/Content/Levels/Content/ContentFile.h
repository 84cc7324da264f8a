#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Game::Services::Levels::Content {

// A content file of a language, for example "42.assetbundle" for "en". The names come from servers and from the
// configuration. All paths and URLs of content are built here, so that none leads outside the folder of the language.
class ContentFile {
public:
    static constexpr std::string_view BundleExtension = ".assetbundle";
    static constexpr std::string_view JsonExtension = ".json";

    // Returns nullopt if a name is empty or could lead outside the folder. `localeCode` may contain letters, digits,
    // "-" and "_". `fullName` may contain subfolders, as in "a/b.json", but not the folders "." and "..".
    static std::optional<ContentFile> Find(std::string_view localeCode, std::string_view fullName);

    // The locale code in upper case, like the name of its folder.
    const std::string& Locale() const { return m_locale; }
    const std::string& FullName() const { return m_fullName; }
    // A bundle contains one level. Lists of levels are JSON files.
    bool IsBundle() const { return m_fullName.ends_with(BundleExtension); }
    // A file that only serves to test the connection to the server. It is stored without checking its content.
    bool IsReachabilityTest() const { return m_fullName.find("SERVER_REACHABILITY_TEST") != std::string::npos; }

    std::filesystem::path PathBelow(const std::filesystem::path& contentRoot) const {
        return contentRoot / m_locale / m_fullName;
    }
    std::string UrlBelow(std::string_view baseUrl) const;

    // `fullName` is not checked, so only pass names that are fixed in the code.
    ContentFile Sibling(std::string_view fullName) const { return {m_locale, std::string(fullName)}; }

private:
    ContentFile(std::string locale, std::string fullName) : m_locale(std::move(locale)), m_fullName(std::move(fullName)) {}

    std::string m_locale;
    std::string m_fullName;
};

}
