/*
 * Gives tests the shipped English texts through the interface of the localization manager,
 * whatever locale is asked for, and returns the key itself if it has no text.
 */
#pragma once

#include "Engine/Frame/Frame.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Content/Localization/ShippedTexts.h"

namespace Game::Services::Localization {

struct EnglishTexts : ILocalizationManager {
    explicit EnglishTexts(Engine::Frame& gameFrame) : frame(gameFrame) {}

    bool IsInitialized() const override { return true; }
    std::string SelectedLocaleCode() const override { return "en"; }
    Engine::Task<std::string> GetLocalizedStringAsync(std::string key, std::string = {}) const override {
        // Without a delay nothing is awaited, so the text is there at once and no frame has to
        // run.
        if (seconds > 0) co_await frame.Seconds(seconds);
        const auto found = texts.find(key);
        co_return found == texts.end() ? key : found->second;
    }

    Engine::Frame& frame;
    std::map<std::string, std::string, std::less<>> texts = ReadShippedTexts("En");
    double seconds = 0;  // delay before each text is returned
};

}
