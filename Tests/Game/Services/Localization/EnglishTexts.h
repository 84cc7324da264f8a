#pragma once

#include <map>

#include "Engine/Files/Files.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Json/JsonReader.h"
#include "Game/Services/Localization/ILocalizationManager.h"

namespace Game::Services::Localization {

// The texts of Assets/Texts/En by their keys.
inline std::map<std::string, std::string> ReadEnglishTexts() {
    std::map<std::string, std::string> texts;
    for (const auto& file : std::filesystem::directory_iterator("Assets/Texts/En")) {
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

// Texts for tests. One that is missing is its key, and each takes `seconds`.
struct EnglishTexts : ILocalizationManager {
    explicit EnglishTexts(Engine::Frame& gameFrame) : frame(gameFrame) {}

    bool IsInitialized() const override { return true; }
    std::string SelectedLocaleCode() const override { return "en"; }
    Engine::Task<std::string> GetLocalizedStringAsync(std::string key) const override {
        if (seconds > 0) co_await frame.Seconds(seconds);
        const auto found = texts.find(key);
        co_return found == texts.end() ? key : found->second;
    }

    Engine::Frame& frame;
    std::map<std::string, std::string> texts = ReadEnglishTexts();
    double seconds = 0;
};

}
