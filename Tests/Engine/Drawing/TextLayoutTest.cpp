#include "Engine/Drawing/Fonts.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Drawing/TextLayout.h"

#include <gtest/gtest.h>

namespace Engine::Drawing {

namespace {

class TextLayoutTest : public testing::Test {
protected:
    static std::filesystem::path Letters(const std::string& name) {
        return "node_modules/@expo-google-fonts/" + name + ".ttf";
    }

    TextLayout Lay(std::string_view text, float width, float height) {
        TextLayout layout;
        layout.Set(text, style, {0, 0, width, height});
        return layout;
    }

    Fonts fonts;
    Font& nunito = fonts.Load(Letters("nunito/900Black/Nunito_900Black"));
    TextStyle style{.font = &nunito, .size = 40};
};

}

TEST_F(TextLayoutTest, ALongWordShrinksOrIsBrokenUntilItFits) {
    const float word = TextLayout::Measure("Schmetterling", style).x;
    style.smallestSize = 30;
    const struct {
        const char* text;
        float width;
        std::size_t lines;
        float size;
    } cases[] = {
        {"Schmetterling", word, 1, 40},
        {"Schmetterling Haus", word, 2, 40},
        {"Schmet\u00ADterling", word, 1, 40},
        {"Schmet\u00ADterling", word * 0.9f, 1, 36},
        {"Schmet\u00ADterling", word * 0.8f, 2, 40},
        {"Schmetterling", word * 0.8f, 1, 32},
        {"Schmet\u00ADterling", word * 0.7f, 2, 40},
        {"Schmetterling", word * 0.6f, 1, 24},
        {"Schmetterling", word * 0.3f, 3, 30},
        {"Schmetter-ling", word * 0.8f, 2, 40},
        {"Schmetterling\u00A0Haus", word * 1.1f, 1, 31.4f},
    };
    for (const auto& [text, width, lines, size] : cases) {
        const TextLayout layout = Lay(text, width, 400);
        EXPECT_EQ(layout.LineCount(), lines) << text << " in " << width;
        EXPECT_NEAR(layout.FontSize(), size, 0.5f) << text << " in " << width;
    }
}

TEST_F(TextLayoutTest, JapaneseBreaksBetweenItsLettersButNotBeforeACommaOrInsideKatakanaWords) {
    const float letter = TextLayout::Measure("東", style).x;
    const TextLayout layout = Lay("東京都、", letter * 3.5f, 400);
    EXPECT_EQ(layout.LineCount(), 2u);
    EXPECT_NEAR(layout.Bounds().width, letter * 2, 0.01f);
    EXPECT_EQ(Lay("私のアイス", letter * 4.5f, 400).LineCount(), 2u);
    EXPECT_NEAR(Lay("私のアイス", letter * 4.5f, 400).Bounds().width, letter * 3, 0.01f);
}

TEST_F(TextLayoutTest, NoWordIsLeftAloneInTheLastLine) {
    const std::string_view text = "There is a new version of the game with fewer mistakes";
    const float whole = TextLayout::Measure(text, style).x;
    for (const auto& [part, lines] : {std::pair(0.9f, 2u), std::pair(0.47f, 3u)}) {
        const TextLayout layout = Lay(text, whole * part, 400);
        EXPECT_EQ(layout.LineCount(), lines);
        EXPECT_LT(layout.Bounds().width, whole / static_cast<float>(lines) * 1.2f) << "all lines need a similar length";
    }
}

TEST_F(TextLayoutTest, TextFitsIntoItsMeasuredSize) {
    for (const char* text : {"A", "WAVE Tokyo", "one two three four five", "<size=150%>12</size> of 15"}) {
        const Vector2 size = TextLayout::Measure(text, style);
        const TextLayout layout = Lay(text, size.x, size.y);
        EXPECT_EQ(layout.LineCount(), 1u) << text;
        EXPECT_NEAR(layout.Bounds().width, size.x, 0.01f) << text;
        EXPECT_GT(TextLayout::Measure(text, style, size.x * 0.6f).y, size.y - 1) << text;
    }
}

// The kerning of Fredoka moves a V so far towards a space that "keine Verbindung" would look like one word.
TEST_F(TextLayoutTest, KerningDoesNotShrinkTheSpaceBetweenWords) {
    style.font = &fonts.Load(Letters("fredoka/700Bold/Fredoka_700Bold"));
    const auto width = [this](const char* text) { return TextLayout::Measure(text, style).x; };
    EXPECT_NEAR(width("e V") - width("e") - width("V"), width("e e") - 2 * width("e"), 1);
}

TEST_F(TextLayoutTest, TextIsAlignedAccordingToItsStyle) {
    style.horizontal = HorizontalAlign::Right;
    style.vertical = VerticalAlign::Top;
    style.lineHeight = 1.5f;
    const Rect bounds = Lay("short<BR>a longer line  ", 500, 300).Bounds();
    EXPECT_FLOAT_EQ(bounds.Right(), 500);
    EXPECT_FLOAT_EQ(bounds.Top(), 300);
    EXPECT_FLOAT_EQ(bounds.height, 2 * 1.5f * 40);
}

TEST_F(TextLayoutTest, TagsChangeTheLookAndInvalidTagsStayText) {
    const Sprite coin{.source = {0, 0, 64, 64}};
    const SpriteFinder sprites = [&](std::string_view name) { return name == "0" ? &coin : nullptr; };
    style.sprites = &sprites;
    const auto width = [&](std::string_view text) { return TextLayout::Measure(text, style).x; };
    const float plain = width("900");
    EXPECT_FLOAT_EQ(width("<color=#FF0000>900</color>"), plain);
    EXPECT_FLOAT_EQ(width("<size=200%>900</size>"), plain * 2);
    EXPECT_FLOAT_EQ(width("<Size=\"20\">900"), plain / 2);
    EXPECT_NEAR(width("<sprite=0>900"), plain + 48, 1);
    for (const char* text :
         {"<sprite=9>900", "<size=-3>900", "<size=1e9>900", "<color=pinkish>900", "< 900", "</size>900"}) {
        EXPECT_GT(width(text), plain + 10) << text;
    }
    style.hasTags = false;
    EXPECT_GT(width("<size=1>900"), plain);
}

TEST_F(TextLayoutTest, AFallbackFontDrawsMissingCharactersEvenIfItIsAddedLater) {
    Font& fredoka = fonts.Load(Letters("fredoka/700Bold/Fredoka_700Bold"));
    EXPECT_TRUE(fredoka.Has("Level 12"));
    EXPECT_FALSE(fredoka.Has("Уровень"));
    EXPECT_FALSE(fredoka.Has("\xFF"));
    style.font = &fredoka;
    TextLayout layout;
    layout.Set("Уровень", style, {0, 0, 900, 100});
    const float unknown = layout.Bounds().width;
    fredoka.AddFallback(nunito);
    fredoka.AddFallback(nunito);
    layout.Set("Уровень", style, {0, 0, 900, 100});
    EXPECT_NE(layout.Bounds().width, unknown);
    EXPECT_FLOAT_EQ(layout.Bounds().width, TextLayout::Measure("Уровень", {.font = &nunito, .size = 40}).x);
    EXPECT_FALSE(fredoka.Has("Уровень"));
}

TEST_F(TextLayoutTest, LoadingAMissingOrInvalidFontThrows) {
    EXPECT_THROW(fonts.Load("nowhere.ttf"), std::runtime_error);
    EXPECT_THROW(fonts.Load("package.json"), std::runtime_error);
}

}
