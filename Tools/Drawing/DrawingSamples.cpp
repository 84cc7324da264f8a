// drawing-samples ASSETS FOLDER: draws a board in play and texts of every kind with the drawing layer alone, writes them
// to FOLDER as pictures, and says what a frame costs. ASSETS is the folder of the built assets.

#include "Engine/Assets/AtlasFile.h"
#include "Engine/Drawing/Fonts.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/Drawing/TextLayout.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/Drawing/Window.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <iterator>
#include <list>
#include <stdexcept>

using namespace Engine;
using namespace Engine::Drawing;

namespace {

constexpr int width = 1080, height = 1920;

// Positions as they stand in the drafts: from the upper left corner.
Rect FromTop(float x, float y, float w, float h) { return {x, height - y - h, w, h}; }

class Art {
public:
    explicit Art(const std::filesystem::path& assets) : m_assets(assets) {
        for (const char* name : {"board", "interface", "icons", "pictures"}) ReadAtlas(name);
        for (const char* name : {"Fredoka-Medium", "Fredoka-SemiBold", "Fredoka-Bold", "Nunito-Bold", "Nunito-ExtraBold", "Nunito-Black"}) {
            m_letters.Load(assets / "fonts" / (name + std::string(".ttf")));
        }
    }

    const Sprite& operator[](const std::string& name) const {
        const auto sprite = m_sprites.find(name);
        if (sprite == m_sprites.end()) throw std::runtime_error("no sprite " + name);
        return sprite->second;
    }

    Font& Letters(const std::string& name) { return m_letters.Load(m_assets / "fonts" / name); }

private:
    void ReadAtlas(const std::string& name) {
        std::ifstream in(m_assets / "atlases" / (name + ".atlas"), std::ios::binary);
        const std::string bytes{std::istreambuf_iterator<char>(in), {}};
        std::string problem;
        auto atlas = Assets::AtlasFile::Read(std::as_bytes(std::span(bytes)), problem);
        if (!atlas) throw std::runtime_error(name + ": " + problem);
        std::vector<const Texture*> pages;
        for (Image& page : atlas->pages) pages.push_back(&m_pages.emplace_back(std::move(page)));
        for (auto& [sprite, page] : atlas->entries) {
            sprite.texture = pages[page];
            m_sprites.emplace(sprite.name, sprite);
        }
    }

    std::filesystem::path m_assets;
    std::list<Texture> m_pages;
    std::map<std::string, Sprite> m_sprites;
    Fonts m_letters;
};

// Texts that were laid out stay so: the next frame finds them by their place in the order.
class Scene {
public:
    Scene(Painter& painter, Art& art) : art(art), m_painter(painter) {}

    void Begin() { m_text = m_texts.begin(); }

    void Picture(const std::string& name, const Rect& area, Color tint = {}) {
        const Sprite& sprite = art[name];
        const bool isSliced = sprite.border != Insets{};
        m_painter.Draw(sprite, {}, area, {.tint = tint, .mode = isSliced ? SpriteMode::Sliced : SpriteMode::Simple, .unitsPerPixel = 1});
    }

    void Text(const std::string& text, const Rect& area, const TextStyle& style) {
        if (m_text == m_texts.end()) m_text = m_texts.emplace(m_text);
        m_text->Set(text, style, area);
        m_painter.Draw(*m_text++, {});
    }

    Art& art;

protected:
    Painter& m_painter;

private:
    std::list<TextLayout> m_texts;
    std::list<TextLayout>::iterator m_text;
};

class Board : public Scene {
public:
    using Scene::Scene;

    void Draw() {
        Begin();
        Ground();
        m_painter.Draw(BoxLook({5 / 255.f, 28 / 255.f, 36 / 255.f, 0.38f}, 60), {}, FromTop(330, 50, 420, 104));
        Text("Level 12", FromTop(60, 60, 300, 80), {.font = &art.Letters("Fredoka-Bold.ttf"), .size = 46, .shadows = soft, .horizontal = HorizontalAlign::Left});
        Text("<color=#FFFFFFD0>Moves</color>  <size=64>34</size>", FromTop(330, 50, 420, 104), {.font = &art.Letters("Fredoka-Bold.ttf"), .size = 40, .shadows = soft});

        for (const float x : {427.f, 490.f, 551.f}) Card("card-classic", x, 186);
        Word("VIOLIN", 551, 186);
        for (int i = 0; i < 4; ++i) Card("card-back-classic", 780 + 3 * i, 196 - 3 * i);

        Category("THINGS WITH A NECK", "2/5", 83, 510);
        Category("FRUIT", "1/4", 317, 510);
        for (const float x : {551.f, 785.f}) {
            Picture("slot", FromTop(x, 510, 212, 288));
            Picture("slot-crown", FromTop(x + 68, 616, 76, 76));
        }
        const int hidden[] = {3, 4, 5, 4};
        for (int column = 0; column < 4; ++column) {
            for (int i = 0; i < hidden[column]; ++i) Card("card-back-classic", 83 + 234 * column, 838 + 24 * i);
        }
        Card("card-classic", 83, 910);
        Covered("DRUM", 317, 934);
        Covered("TRUMPET", 317, 996);
        Card("card-classic", 317, 1058);
        Word("HARP", 317, 1058);
        Category("ROYAL", "", 551, 958);
        Covered("GIRAFFE", 785, 934);
        Card("card-classic", 785, 996);
        Word("BOTTLE", 785, 996);

        const char* boosters[] = {"hint", "undo", "card-joker-picture"};
        for (int i = 0; i < 3; ++i) {
            const float x = 196 + 256 * i;
            Picture("button-booster", FromTop(x, 1677, 178, 166));
            Picture(boosters[i], FromTop(x + 35, 1703, 108, 108));
            if (i < 2) {
                Picture("badge-green", FromTop(x + 130, 1663, 62, 62));
                Text(i ? "5" : "3", FromTop(x + 130, 1663, 62, 62), {.font = &art.Letters("Fredoka-Bold.ttf"), .size = 34});
            }
        }
    }

private:
    void Ground() {
        // Rings around a point in the upper third, a little brighter in the middle.
        m_painter.Draw(BoxLook(Color::Hex(0x14666F), Color::Hex(0x0C424E), 0), {}, Rect{0, 0, width, height});
    }

    void Card(const std::string& picture, float x, float y) {
        Picture("card-shadow-classic", FromTop(x, y, 212, 288));
        Picture(picture, FromTop(x, y, 212, 288));
    }

    void Word(const std::string& word, float x, float y) {
        Text(word, FromTop(x + 10, y, 192, 280), {.font = &art.Letters("Nunito-Black.ttf"), .size = 39, .smallestSize = 24, .color = ink, .lineHeight = 1.08f});
    }

    void Covered(const std::string& word, float x, float y) {
        Card("card-classic", x, y);
        Text(word, FromTop(x + 8, y + 11, 196, 40), {.font = &art.Letters("Nunito-Black.ttf"), .size = 31, .smallestSize = 20, .color = ink, .letterSpacing = 0.01f});
    }

    void Category(const std::string& word, const std::string& count, float x, float y) {
        Card("card-category-classic", x, y);
        Picture("card-crown", FromTop(x + 75, y + 14, 62, 62));
        Text(word, FromTop(x + 2, y + 26, 208, 254), {.font = &art.Letters("Fredoka-Bold.ttf"), .size = 36, .smallestSize = 24, .color = Color::Hex(0x5B3300), .shadows = {{{0, -2}, 0, {1, 1, 1, 0.35f}}}, .lineHeight = 1.08f});
        if (count.empty()) return;
        m_painter.Draw(BoxLook(Color::Hex(0x5B3300), 20), {}, FromTop(x + 64, y + 235, 84, 38));
        Text(count, FromTop(x + 64, y + 235, 84, 38), {.font = &art.Letters("Fredoka-Bold.ttf"), .size = 30, .color = Color::Hex(0xFFE9A8)});
    }

    const Color ink = Color::Hex(0x2C2A38);
    const std::vector<TextShadow> soft{{{0, -3}, 4, {0, 0, 0, 0.3f}}};
};

} // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::puts("drawing-samples ASSETS FOLDER");
        return 2;
    }
    try {
        const std::filesystem::path folder = arguments[2];
        Window window({.title = "Samples", .width = width, .height = height, .display = Display::None});
        Painter painter(window);
        Art art(arguments[1]);

        Board board(painter, art);
        double ours = 1e9;
        for (int i = 0; i < 200; ++i) {
            const auto start = std::chrono::steady_clock::now();
            painter.Begin();
            board.Draw();
            ours = std::min(ours, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
            if (i % 100 == 0) painter.End();
        }
        painter.End();
        painter.ReadPixels().WritePng(folder / "board.png");
        std::printf("board: %zu calls, %.3f ms without the driver\n", painter.DrawCalls(), ours);
    } catch (const std::exception& error) {
        std::printf("%s\n", error.what());
        return 1;
    }
    return 0;
}
