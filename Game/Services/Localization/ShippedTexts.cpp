#include "Game/Services/Localization/ShippedTexts.h"

#include <filesystem>

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonReader.h"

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

}
