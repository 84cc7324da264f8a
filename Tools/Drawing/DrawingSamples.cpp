// drawing-samples ASSETS FOLDER: draws texts and sprites of every kind with the drawing layer alone, saves them as
// pictures in FOLDER, and prints the time of a frame. ASSETS is the folder with the built assets.

#include "Engine/Assets/AtlasFile.h"
#include "Engine/Drawing/Fonts.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/Drawing/TextLayout.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/Drawing/Window.h"

#include <chrono>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <list>
#include <stdexcept>

using namespace Engine;
using namespace Engine::Drawing;

namespace {

// The size of the window and of both samples. FromTop needs the height to turn y around: a box at
// y = 30 with height 160 gets its lower edge at 1920 - 30 - 160 = 1730.
constexpr int width = 1080, height = 1920;

// `x` and `y` are measured from the upper left corner of the screen, the result from the lower left one.
Rect FromTop(float x, float y, float w, float h) { return {x, height - y - h, w, h}; }

// Holds the textures, sprites and fonts for all samples. The atlases are read at once in the
// constructor, fonts when Letters asks for them.
class Art {
public:
    explicit Art(const std::filesystem::path& assets) : m_assets(assets) {
        for (const char* name : {"board", "interface", "icons"}) ReadAtlas(name);
    }

    // A missing name throws, so the program stops instead of saving a picture with a gap. The
    // result stays valid as long as this object, since the map's entries do not move.
    const Sprite& operator[](const std::string& name) const {
        const auto sprite = m_sprites.find(name);
        if (sprite == m_sprites.end()) throw std::runtime_error("no sprite " + name);
        return sprite->second;
    }

    Font& Letters(const std::string& name, float thickening = 0) {
        return m_letters.Load(m_assets / "fonts" / name, thickening);
    }

private:
    void ReadAtlas(const std::string& name) {
        std::ifstream in(m_assets / "atlases" / (name + ".atlas"), std::ios::binary);
        const std::string bytes{std::istreambuf_iterator<char>(in), {}};
        std::string problem;
        auto atlas = Assets::AtlasFile::Read(std::as_bytes(std::span(bytes)), problem);
        if (!atlas) throw std::runtime_error(name + ": " + problem);
        std::vector<const Texture*> pages;
        // Collects the addresses of this atlas's pages. The page number of an entry counts within
        // its own atlas, so it must not be used as an index into m_pages, which holds the pages of
        // all three.
        for (Image& page : atlas->pages) pages.push_back(&m_pages.emplace_back(std::move(page)));
        for (auto& [sprite, page] : atlas->entries) {
            sprite.texture = pages[page];
            // If two atlases contain the same name, emplace keeps the sprite from the one read
            // first.
            m_sprites.emplace(sprite.name, sprite);
        }
    }

    std::filesystem::path m_assets;
    // A list, because sprites keep pointers to these textures, and a vector would move them when
    // it grows.
    std::list<Texture> m_pages;
    std::map<std::string, Sprite> m_sprites;
    Fonts m_letters;
};

// Base of `Letters` and `Sprites`, with functions to draw a sprite or a text. Keeps the layouts of the texts, in case
// the sample is drawn again.
class Scene {
public:
    Scene(Painter& painter, Art& art) : art(art), m_painter(painter) {}

    // Goes back to the first stored layout. A sample that uses Text must call this at the start of
    // each drawing, since m_text has no usable position before.
    void Begin() { m_text = m_texts.begin(); }

    // A sprite with a border is drawn sliced, so that its edges keep their size when `area` is
    // larger than the picture; one without a border is simply stretched.
    void Picture(const std::string& name, const Rect& area, Color tint = {}) {
        const Sprite& sprite = art[name];
        const bool isSliced = sprite.border != Insets{};
        m_painter.Draw(sprite, {}, area,
                       {.tint = tint, .mode = isSliced ? SpriteMode::Sliced : SpriteMode::Simple, .unitsPerPixel = 1});
    }

    void Text(const std::string& text, const Rect& area, const TextStyle& style) {
        // The nth text of a drawing gets the nth layout. When none is left, a new one is added at
        // the end, and the increment below moves past it to the end again. A list keeps the
        // iterator valid while it grows. Layouts fit their old texts only if a sample draws its
        // texts in the same order each time.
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

class Letters : public Scene {
public:
    Letters(Painter& painter, Art& art) : Scene(painter, art) {
        // The title font can take missing letters from the text font. The loop then gives the East
        // Asian font to all three, so the samples can mix scripts within one text.
        title.AddFallback(text);
        for (Font* font : {&title, &text, &art.Letters("Nunito-ExtraBold.ttf")}) {
            font->AddFallback(art.Letters("EastAsian.ttc", 0.01f));
        }
    }

    void Draw() {
        Begin();
        m_painter.Draw(BoxLook(Color::Hex(0x1F8C90), Color::Hex(0x0C424E), 0), {}, Rect{0, 0, width, height});
        Picture("ribbon-orange", FromTop(140, 30, 800, 160));
        Text("Level complete!", FromTop(140, 30, 800, 160),
             {.font = &title, .size = 82, .shadows = {{{0, -5}, 0, {0.55f, 0.24f, 0, 0.35f}}}});
        Picture("button-green", FromTop(200, 230, 680, 150));
        // The tag <sprite=0> is looked up with m_sprites, which returns the coin for this name.
        Text("Continue <sprite=0> 900", FromTop(200, 230, 680, 150),
             {.font = &title, .size = 58, .shadows = lip, .sprites = &m_sprites});
        Picture("button-blue", FromTop(200, 420, 680, 126));
        Text("Free with a video", FromTop(200, 420, 680, 126), {.font = &title, .size = 46, .shadows = lip});
        Text("140", FromTop(0, 560, 400, 160), {.font = &title, .size = 140, .shadows = soft});
        Text("Räksmörgås", FromTop(400, 560, 680, 160), {.font = &title, .size = 110, .shadows = soft});

        // Measured from the top, so y grows downwards. Each row takes 1.3 times its font size and
        // a gap of 6: the first row, with size 18, takes 29.4, so the second starts at 769.4.
        float y = 740;
        for (const float size : {18.f, 22.f, 27.f, 31.f, 39.f, 46.f}) {
            Text("Only 2 categories left! " + std::to_string(static_cast<int>(size)), FromTop(30, y, 520, size * 1.3f),
                 {.font = &text, .size = size, .horizontal = HorizontalAlign::Left, .wraps = false});
            Text("<color=#FFE08A>Ready</color> 5d 8h -60%", FromTop(630, y, 440, size * 1.3f),
                 {.font = &title, .size = size, .shadows = soft, .horizontal = HorizontalAlign::Left, .wraps = false});
            y += size * 1.3f + 6;
        }

        const char* words[] = {
            "GEWÄCHS\u00ADHAUS\u00ADEFFEKT",
            "SCHMETTERLING",
            "ДОСТОПРИМЕ\u00ADЧАТЕЛЬНОСТЬ",
            "ВЕЛОСИПЕД",
            "UÇURTMA",
            "ÇEKOSLOVAKYA\u00ADLILAŞTIRMA",
            "アイスクリーム",
            "図書館と本屋",
            "아이스크림 가게",
            "THINGS WITH A VERY LONG NECK",
            "ANTICONSTITUTIONNELLEMENT",
            "冰淇淋",
        };
        // Two rows of six cards. Card 7 is in column 1 and row 1, so its upper left corner is at x
        // = 212 and y = 1360. The limit must match the number of words above.
        for (int i = 0; i < 12; ++i) {
            const Rect card =
                FromTop(44 + 168.f * static_cast<float>(i % 6), 1130 + 230.f * static_cast<float>(i / 6), 152, 206);
            // Drawn from back to front: a soft shadow, moved down by 6, then the edge of the card,
            // then its slightly smaller face. Here y grows upwards, so down is negative.
            m_painter.Draw(BoxLook({0, 0, 0, 0.22f}, 20, 12), {}, card.Moved({0, -6}));
            m_painter.Draw(BoxLook(Color::Hex(0xF4E8CF), 20), {}, card);
            m_painter.Draw(BoxLook(Color::Hex(0xFFFCF4), Color::Hex(0xFFF6E4), 17), {}, card.Inside({3, 7, 3, 3}));
            // The negative growth leaves a margin of 8 inside the card. Even cards use the text
            // font, odd ones the title font.
            Text(words[i], card.Grown(-8),
                 {.font = i % 2 ? &title : &text,
                  .size = 39,
                  .smallestSize = 18,
                  .color = Color::Hex(0x2C2A38),
                  .lineHeight = 1.08f});
        }
        const Rect panel = FromTop(60, 1600, 960, 280);
        Picture("panel", panel);
        // One paragraph with several scripts, a colour, a sprite and a larger size, which makes
        // the layout switch fonts and sizes within a line.
        Text(
            "Kommst du mit? Пойдёшь с нами? Você vem? 一緒に行きますか？ 같이 갈래요? Es gibt <color=#E5484D>noch "
            "3</color> freie Plätze, "
            "und jeder bekommt <sprite=0> <size=130%>250</size> als Begrüßung.",
            panel.Grown(-40),
            {.font = &art.Letters("Nunito-ExtraBold.ttf"),
             .size = 42,
             .smallestSize = 20,
             .color = Color::Hex(0x5B4A2C),
             .sprites = &m_sprites});
    }

private:
    // These initializers run after the constructor of Scene, so `art` is the base's member and
    // already refers to the loaded art. They also run before the constructor's body, which adds
    // the fallbacks.
    Font& title = art.Letters("Fredoka-Bold.ttf");
    Font& text = art.Letters("Nunito-Black.ttf");
    const std::vector<TextShadow> soft{{{0, -3}, 4, {0, 0, 0, 0.3f}}};
    const std::vector<TextShadow> lip{{{0, -4}, 0, {0, 0, 0, 0.18f}}};
    // Returns null for names other than "0". It captures `this`, and styles point to it, so the
    // object must stay in its place while it is in use.
    const SpriteFinder m_sprites = [this](std::string_view name) { return name == "0" ? &art["coin"] : nullptr; };
};

class Sprites : public Scene {
public:
    using Scene::Scene;

    void Draw() {
        m_painter.Draw(BoxLook(Color::Hex(0x8A6FD1), Color::Hex(0x33285F), 0), {}, Rect{0, 0, width, height});
        // Centred on the origin, so that the matrices below turn a card around its middle.
        const Rect card{-106, -144, 212, 288};
        // A fan of seven cards from -30 to 30 degrees. The middle one is at (540, 1500), the outer
        // ones at x = 210 and x = 870, 120 lower. Each card is drawn completely, with shadow and
        // crown, before the next one covers part of it.
        for (int i = 0; i < 7; ++i) {
            const float angle = -30 + 10.f * static_cast<float>(i);
            const Matrix3x2 place = Matrix3x2::Place({540 + angle * 11, 1500 - std::abs(angle) * 4}, -angle);
            m_painter.Draw(art["card-shadow-new"], place, card, sliced);
            m_painter.Draw(art["card-new"], place, card, sliced);
            m_painter.Draw(art["card-crown"], place, Rect{-31, 60, 62, 62});
        }
        // Turns a card around its vertical axis in steps of 24 degrees. The first four, up to 72
        // degrees, show the front; from 96 degrees on, the matrix is mirrored and the back is
        // drawn.
        for (int i = 0; i < 8; ++i) {
            const Matrix3x2 place = Matrix3x2::Place({80 + 130.f * static_cast<float>(i), 1130},
                                                     Vector3{0, 24.f * static_cast<float>(i), 0}, {0.6f, 0.6f});
            m_painter.Draw(art[place.IsMirrored() ? "card-back-new" : "card-category-new"], place, card, sliced);
        }
        // The same two pictures from small to large, to compare how they are scaled. The clock has
        // a quarter of the puzzle's size, from 5 to 64. The row ends at x = 986, within the width
        // of 1080.
        float x = 30;
        for (const float size : {20.f, 28.f, 40.f, 56.f, 72.f, 96.f, 128.f, 180.f, 256.f}) {
            m_painter.Draw(art["puzzle"], {}, Rect{x, 760, size, size});
            m_painter.Draw(art["symbol-clock"], {}, Rect{x, 700, size / 4, size / 4});
            x += size + 10;
        }
        // Draws a faint complete gift, then the filled part over it, from one sixth up to the
        // whole. Odd ones fill clockwise, even ones from the bottom: number 2 is filled to half
        // its height.
        for (int i = 0; i < 6; ++i) {
            const float amount = static_cast<float>(i + 1) / 6;
            const Rect place{40 + 170.f * static_cast<float>(i), 500, 150, 150};
            m_painter.Draw(art["gift"], {}, place, {.tint = {1, 1, 1, 0.25f}});
            m_painter.Draw(art["gift"], {}, place,
                           {.fill = i % 2 ? Fill::Clockwise : Fill::FromBottom, .fillAmount = amount});
        }
        // What is drawn before EndMask forms the mask. The gradient after it appears only inside
        // the star, until PopMask removes the mask again.
        m_painter.BeginMask();
        m_painter.Draw(art["star"], {}, Rect{40, 200, 260, 260});
        m_painter.EndMask();
        m_painter.Draw(BoxLook(Color::Hex(0xFF9C78), Color::Hex(0x5FDB8B), 0), {}, Rect{40, 200, 260, 260});
        m_painter.PopMask();
        // On the left, the glow lies over the trophy. On the right, the trophy comes after the
        // glow and adds half of its colour to it, so the order of these calls matters.
        m_painter.Draw(art["trophy"], {}, Rect{400, 200, 256, 256});
        m_painter.Draw(BoxLook({1, 0.85f, 0.4f, 0.5f}, 130, 200), {}, Rect{398, 198, 260, 260});
        m_painter.Draw(BoxLook({1, 0.85f, 0.4f, 0.5f}, 130, 200), {}, Rect{728, 198, 260, 260});
        m_painter.Draw(art["trophy"], {}, Rect{730, 200, 256, 256}, {.tint = {0.5f, 0.5f, 0.5f, 1}, .blend = Blend::Add});
        for (int i = 0; i < 60; ++i) {
            // Scatters the pieces without random numbers, so the picture is the same in each run.
            // Piece 3 is at x = 3 * 397 % 1080 = 111 and y = 3 * 71 % 180 = 33, turned by 141
            // degrees.
            const auto at = [&](int step, int range) { return static_cast<float>(i * step % range); };
            const Color colors[] = {Color::Hex(0xFF5A5F), Color::Hex(0x5FDB8B), Color::Hex(0x62B1F6), Color::Hex(0xFFD45E)};
            m_painter.Draw(BoxLook(colors[i % 4], 3), Matrix3x2::Place({at(397, 1080), at(71, 180)}, at(47, 180)),
                           Rect{-12, -7, 24, 14});
        }
    }

private:
    const SpriteLook sliced{.mode = SpriteMode::Sliced, .unitsPerPixel = 1};
};

}

// Counts memory allocations. A frame that draws the same as the one before it should not allocate.
std::size_t allocations = 0;

// Replaces the operator for the whole program. The standard new[] calls it too, so arrays are
// counted as well.
void* operator new(std::size_t size) {
    ++allocations;
    return std::malloc(size);
}
// Memory from malloc must go back through free, so both forms of delete are replaced along with
// new. The compiler may choose the one with a size when it knows the type.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace {

void SavePicture(Painter& painter, auto& scene, const std::filesystem::path& file) {
    painter.Begin();
    scene.Draw();
    painter.End();
    // The pixels are read after End, when the calls of the frame have been passed on.
    painter.ReadPixels().WritePng(file);
}

// The measured time does not include Painter::End, which passes the calls to the graphics card.
void Measure(const char* name, Painter& painter, auto draw) {
    // Keeps the shortest of 300 frames, since interruptions by other programs can only make a
    // frame longer.
    double best = 1e9;
    std::size_t fromHeap = 0;
    for (int i = 0; i < 300; ++i) {
        const std::size_t before = allocations;
        const auto start = std::chrono::steady_clock::now();
        painter.Begin();
        draw();
        const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        best = std::min(best, time.count());
        // Overwritten each time, so the printed number is that of the last frame, when layouts and
        // buffers from earlier frames can be reused.
        fromHeap = allocations - before;
    }
    // Ends only the last frame, before the number of its draw calls is printed.
    painter.End();
    std::printf("%-14s %7.3f ms, %zu allocations, %zu calls to the graphics card\n", name, best, fromHeap,
                painter.DrawCalls());
}

}

int main(int count, char** arguments) {
    if (count != 3) {
        std::puts("Usage: drawing-samples ASSETS FOLDER");
        return 2;
    }
    try {
        const std::filesystem::path folder = arguments[2];
        // Objects are destroyed in reverse order, so the samples and the textures in `art` go
        // before the painter and the window.
        Window window({.title = "Samples", .width = width, .height = height, .display = Display::None});
        Painter painter(window);
        Art art(arguments[1]);
        Letters letters(painter, art);
        Sprites sprites(painter, art);
        SavePicture(painter, letters, folder / "letters.png");
        SavePicture(painter, sprites, folder / "sprites.png");

        const TextStyle word{.font = &art.Letters("Nunito-Black.ttf"), .size = 39, .smallestSize = 24};
        const TextStyle label{.font = &art.Letters("Fredoka-Bold.ttf"), .size = 46, .shadows = {{{0, -3}, 4}}};
        // Lives outside the measured function, so that the layouts are kept from one frame to the
        // next.
        std::vector<TextLayout> texts(90);
        // Looked up once here, to keep the search by name out of the measured time.
        const Sprite &shadow = art["card-shadow-classic"], &card = art["card-classic"], &button = art["button-blue"];
        Measure("full board", painter, [&] {
            const SpriteLook sliced{.mode = SpriteMode::Sliced, .unitsPerPixel = 1};
            // The first 60 items are cards with a shadow, the other 30 are buttons drawn twice.
            // They overlap in five columns, each item 18 higher than the one before: item 7 is at
            // (424, 126).
            for (std::size_t i = 0; i < texts.size(); ++i) {
                const Rect area{0, 0, 212, 288};
                const Matrix3x2 place = Matrix3x2::Place({static_cast<float>(i % 5) * 212, static_cast<float>(i) * 18});
                painter.Draw(i < 60 ? shadow : button, place, area, sliced);
                painter.Draw(i < 60 ? card : button, place, area, sliced);
                // Set again in each frame although nothing changes, so the time includes what the
                // layout does with an unchanged text.
                texts[i].Set("SCHMETTERLING", i < 60 ? word : label, area);
                painter.Draw(texts[i], place);
            }
        });
        Measure("5000 particles", painter, [&] {
            const Sprite& star = art["star"];
            for (int i = 0; i < 5000; ++i) {
                // Gives each star the same place in every frame. Star 3 is at (111, 213), turned
                // by 141 degrees.
                const auto at = [&](int step, int range) { return static_cast<float>(i * step % range); };
                painter.Draw(star, Matrix3x2::Place({at(397, width), at(71, height)}, at(47, 360)), Rect{-8, -8, 16, 16},
                             {.tint = {1, 1, 1, 0.5f}, .blend = Blend::Add});
            }
        });
    } catch (const std::exception& error) {
        std::printf("%s\n", error.what());
        return 1;
    }
    return 0;
}
