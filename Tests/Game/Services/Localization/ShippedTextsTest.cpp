#include "Game/Services/Localization/ShippedTexts.h"

#include <gtest/gtest.h>

namespace Game::Services::Localization {

TEST(ShippedTextsTest, EveryTextIsTranslated) {
    for (const char* language : {"De", "Es"}) {
        const auto translated = ReadShippedTexts(language);
        for (const auto& [key, text] : ReadShippedTexts("En")) {
            // A language is called as its speakers call it.
            EXPECT_TRUE(translated.contains(key) || key.starts_with("Languages/")) << language << ": " << key;
        }
    }
}

}
