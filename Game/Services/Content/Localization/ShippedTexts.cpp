#include "Game/Services/Content/Localization/ShippedTexts.h"

#include <algorithm>
#include <cctype>
#include <filesystem>

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonReader.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Localization {

std::map<std::string, std::string, std::less<>> ReadShippedTexts(std::string_view folder) {
    std::map<std::string, std::string, std::less<>> texts;
    for (const auto& file : std::filesystem::directory_iterator(std::filesystem::path("Assets/Texts") / folder)) {
        const std::string json = Engine::Files::Read(file.path()).value();
        Engine::JsonReader reader(json);
        reader.Next();
        while (reader.Next() == Engine::JsonToken::Name) {
            const std::string key = reader.Text();
            reader.Next();
            texts[key] = reader.Text();
        }
    }
    return texts;
}

std::vector<std::string> ShippedLocales() {
    std::vector<std::string> codes;
    for (const auto& folder : std::filesystem::directory_iterator("Assets/Texts")) {
        std::string& code = codes.emplace_back(folder.path().filename().string());
        code[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(code[0])));
    }
    std::ranges::sort(codes);
    return codes;
}

std::map<std::string, std::string, std::less<>> ShippedTextsFor(std::string_view localeCode) {
    auto texts = ReadShippedTexts("En");
    std::string folder(localeCode.substr(0, 2));
    std::ranges::transform(folder, folder.begin(), Texts::ToSmall);
    if (!folder.empty()) folder[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(folder[0])));
    if (folder == "En" || !std::filesystem::exists(std::filesystem::path("Assets/Texts") / folder)) return texts;
    for (auto& [key, text] : ReadShippedTexts(folder)) texts[key] = std::move(text);
    return texts;
}

}
