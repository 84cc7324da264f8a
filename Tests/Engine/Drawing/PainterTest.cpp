#include "Engine/Drawing/Fonts.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/Drawing/TextLayout.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/Drawing/Window.h"

#include <gtest/gtest.h>

#include <thread>

namespace Engine::Drawing {

namespace {

constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1}, black{0, 0, 0, 1};

class PainterTest : public testing::Test {
protected:
    static constexpr int size = 64;

    // (0, 0) is the lower left corner.
    Color At(int x, int y) {
        if (m_frame.IsEmpty()) {
            painter.End();
            m_frame = painter.ReadPixels();
        }
        const std::uint8_t* pixel = m_frame.At(x, size - 1 - y);
        const auto value = [&](int i) { return static_cast<float>(pixel[i]) / 255; };
        return {value(0), value(1), value(2), value(3)};
    }

    void Begin() {
        m_frame = {};
        painter.Begin();
    }

    void FillWith(Color color) { painter.Draw(BoxLook(color, 0), {}, Rect{0, 0, size, size}); }

    // A picture of 4 x 4 pixels with 4 colours: red and green above blue and white.
    Texture fourColours = [] {
        Image image(4, 4);
        for (int y = 0; y < 4; ++y) {
            for (int x = 0; x < 4; ++x) {
                const Color color = y < 2 ? (x < 2 ? red : green) : (x < 2 ? blue : Colors::White);
                const std::uint32_t packed = color.Premultiplied();
                std::memcpy(image.At(x, y), &packed, 4);
            }
        }
        return Texture(std::move(image), Mipmaps::No);
    }();
    Sprite sprite{.texture = &fourColours, .source = {0, 0, 4, 4}, .pixelsPerUnit = 1};

    int reported = 0;
    ErrorReporter errors{[this](std::exception_ptr) { ++reported; }};

    Window window{{.title = "Test", .width = size, .height = size, .display = Display::None}};
    Painter painter{window};

private:
    Image m_frame;
};

}

TEST_F(PainterTest, SpritesAreDrawnWithTheirTintAndFill) {
    const Rect area{0, 0, 64, 64};
    const struct {
        SpriteLook look;
        // Lower left, lower right, upper left, upper right.
        Color corners[4];
    } cases[] = {
        {{}, {blue, Colors::White, red, green}},
        {{.tint = {1, 0, 0, 1}}, {black, red, red, black}},
        {{.fill = Fill::FromLeft, .fillAmount = 0.5f}, {blue, black, red, black}},
        {{.fill = Fill::FromTop, .fillAmount = 0.5f}, {black, black, red, green}},
        {{.fill = Fill::Clockwise, .fillAmount = 0.5f}, {black, Colors::White, black, green}},
        {{.fill = Fill::CounterClockwise, .fillAmount = 0.25f}, {black, black, red, black}},
    };
    for (const auto& [look, corners] : cases) {
        SCOPED_TRACE(&look - &cases[0].look);
        Begin();
        painter.Draw(sprite, {}, area, look);
        EXPECT_EQ(At(4, 4), corners[0]);
        EXPECT_EQ(At(59, 4), corners[1]);
        EXPECT_EQ(At(4, 59), corners[2]);
        EXPECT_EQ(At(59, 59), corners[3]);
    }
}

TEST_F(PainterTest, SlicedBordersKeepTheirWidth) {
    sprite.border = {.left = 2, .bottom = 2};
    Begin();
    painter.Draw(sprite, {}, Rect{0, 0, 64, 64}, {.mode = SpriteMode::Sliced, .unitsPerPixel = 8});
    EXPECT_EQ(At(10, 10), blue);
    EXPECT_EQ(At(30, 10), Colors::White);
    EXPECT_EQ(At(10, 30), red);
    EXPECT_EQ(At(60, 60), green);
}

TEST_F(PainterTest, RoundEndsStayRoundAtAnyHeight) {
    // Without borders at the top and bottom, the borders on the left and right scale with the height.
    sprite.border = {.left = 2};
    Begin();
    painter.Draw(sprite, {}, Rect{0, 0, 64, 32}, {.mode = SpriteMode::Sliced});
    EXPECT_EQ(At(11, 4), blue);
    EXPECT_EQ(At(60, 4), Colors::White);
    // In an area that isn't high enough, the corners shrink equally on both axes.
    sprite.border = {2, 2, 0, 2};
    Begin();
    painter.Draw(sprite, {}, Rect{0, 0, 64, 16}, {.mode = SpriteMode::Sliced, .unitsPerPixel = 8});
    EXPECT_EQ(At(4, 4), blue);
    EXPECT_GT(At(14, 4).r, 0.5f);
}

TEST_F(PainterTest, AddBlendingAddsColoursAndNormalBlendingCoversThem) {
    Begin();
    FillWith({0.5f, 0, 0, 1});
    painter.Draw(sprite, {}, Rect{0, 0, 32, 64}, {.tint = {0, 0, 1, 1}, .blend = Blend::Add});
    painter.Draw(BoxLook({0, 1, 0, 0.5f}, 0), {}, Rect{32, 0, 32, 64});
    EXPECT_NEAR(At(4, 4).r, 0.5f, 0.01f);
    EXPECT_NEAR(At(4, 4).b, 1, 0.01f);
    EXPECT_NEAR(At(60, 4).r, 0.25f, 0.01f);
    EXPECT_NEAR(At(60, 4).g, 0.5f, 0.01f);
}

TEST_F(PainterTest, ChangingTheColourTableOfAMeshChangesItsColours) {
    const auto fill = [](Image& image, std::initializer_list<Color> colors) {
        std::uint8_t* pixel = image.At(0, 0);
        for (const Color color : colors) {
            const std::uint32_t packed = color.Premultiplied();
            std::memcpy(pixel, &packed, 4);
            pixel += 4;
        }
    };
    Image picture(2, 1), colors(2, 2);
    fill(picture, {black, Colors::White});
    fill(colors, {red, green, blue, {1, 1, 1, 0.5f}});
    const Texture grey(std::move(picture), Mipmaps::No);
    Texture table(std::move(colors), Mipmaps::No);

    const auto draw = [&](float row) {
        Begin();
        const MeshVertex corners[] = {
            {{0, 0}, {0, 1}, {}, row}, {{64, 0}, {1, 1}, {}, row}, {{0, 64}, {0, 0}, {}, row}, {{64, 64}, {1, 0}, {}, row}};
        constexpr std::uint16_t triangles[] = {0, 2, 1, 1, 2, 3};
        painter.Draw(corners, triangles, {}, {.texture = &grey, .table = &table});
    };
    draw(0);
    EXPECT_EQ(At(2, 32), red);
    EXPECT_EQ(At(61, 32), green);
    draw(1);
    EXPECT_EQ(At(2, 32), blue);
    EXPECT_NEAR(At(61, 32).r, 0.5f, 0.01f);

    Image other(1, 1);
    fill(other, {green});
    table.Change(0, 1, other);
    draw(1);
    EXPECT_EQ(At(2, 32), green);
}

TEST_F(PainterTest, AMeshOnlyCoversThePixelsOfItsTriangles) {
    const auto white = [] {
        Image image(size, size);
        std::ranges::fill(image.Pixels(), std::uint8_t{255});
        return image;
    };
    const Texture opaque(size, size, white, errors);
    Begin();
    painter.Draw(BoxLook(green, 0), {}, Rect{36, 36, 8, 8});
    const MeshVertex corners[] = {{{0, 0}, {0, 1}}, {{64, 0}, {1, 1}}, {{0, 64}, {0, 0}}, {{64, 64}, {1, 0}}};
    // Each mesh has as many vertices and indices as a rectangle, but only covers half of it. The box behind the other
    // half must stay visible.
    constexpr std::uint16_t lower[] = {0, 2, 1, 0, 2, 1}, upper[] = {1, 2, 3, 1, 2, 3};
    painter.Draw(corners, lower, {}, {.texture = &opaque});
    EXPECT_EQ(At(10, 10), Colors::White);
    EXPECT_EQ(At(40, 40), green);

    // The mesh must be redrawn even if only its triangles have changed.
    Begin();
    painter.Draw(BoxLook(green, 0), {}, Rect{36, 36, 8, 8});
    painter.Draw(corners, upper, {}, {.texture = &opaque});
    EXPECT_EQ(At(10, 10), black);
    EXPECT_EQ(At(40, 40), Colors::White);
}

TEST_F(PainterTest, NestedClipsAndMasksIntersectAndCanBePopped) {
    Begin();
    painter.PushClip({}, Rect{0, 0, 48, 64});
    painter.PushClip({}, Rect{16, 0, 48, 64});
    FillWith(red);
    painter.PopClip();
    painter.PopClip();

    painter.BeginMask(MaskSide::Outside);
    painter.Draw(BoxLook(Colors::White, 0), {}, Rect{0, 0, 64, 32});
    painter.EndMask();
    painter.BeginMask();
    painter.Draw(BoxLook(Colors::White, 0), {}, Rect{0, 0, 32, 64});
    painter.EndMask();
    FillWith(green);
    painter.PopMask();
    painter.PopMask();
    painter.Draw(BoxLook(blue, 0), {}, Rect{56, 0, 8, 8});

    EXPECT_EQ(At(4, 4), black);
    EXPECT_EQ(At(24, 4), red);
    EXPECT_EQ(At(40, 40), red);
    EXPECT_EQ(At(24, 40), green);
    EXPECT_EQ(At(4, 60), green);
    EXPECT_EQ(At(60, 40), black);
    EXPECT_EQ(At(60, 4), blue);
}

TEST_F(PainterTest, TextIsCentredAndHasAShadow) {
    Fonts fonts;
    Font& font = fonts.Load("node_modules/@expo-google-fonts/fredoka/700Bold/Fredoka_700Bold.ttf");
    TextLayout text;
    text.Set("I", {.font = &font, .size = 60, .shadows = {{{20, 0}, 0, red}}}, {0, 0, size, size});
    Begin();
    painter.Draw(text, {}, {1, 1, 1, 0.5f});
    EXPECT_NEAR(At(32, 32).g, 0.5f, 0.01f);
    EXPECT_NEAR(At(52, 32).r, 0.5f, 0.01f);
    EXPECT_EQ(At(52, 32).g, 0);
    EXPECT_EQ(At(32, 60), black);
    EXPECT_EQ(At(12, 32), black);
}

TEST_F(PainterTest, SpritesOfOneTextureShareADrawCall) {
    Texture second(Image(4, 4));
    Sprite other{.texture = &second, .source = {0, 0, 4, 4}};
    Begin();
    for (int i = 0; i < 100; ++i) painter.Draw(sprite, {}, Rect{0, 0, 8, 8});
    for (int i = 0; i < 100; ++i) painter.Draw(other, {}, Rect{0, 0, 8, 8});
    painter.End();
    EXPECT_EQ(painter.DrawCalls(), 2u);
}

TEST_F(PainterTest, AnUnchangedFrameNeedsNoDrawCalls) {
    const auto drawFrame = [&](float x) {
        Begin();
        painter.Draw(sprite, {}, Rect{x, 0, 8, 8});
        painter.End();
        window.Present();
        return painter.DrawCalls();
    };
    // The first two frames of a new window are always drawn completely.
    drawFrame(0);
    drawFrame(0);
    EXPECT_EQ(drawFrame(0), 0u);
    EXPECT_GT(drawFrame(1), 0u);
    EXPECT_EQ(drawFrame(1), 0u);

    Image blueDot(1, 1);
    const std::uint32_t packed = blue.Premultiplied();
    std::memcpy(blueDot.At(0, 0), &packed, 4);
    for (int y = 0; y < 4; ++y) fourColours.Change(0, y, blueDot);
    EXPECT_GT(drawFrame(1), 0u);
    EXPECT_EQ(At(1, 7), blue);
}

TEST_F(PainterTest, ChangesBehindOpaqueShapesNeedNoDrawCalls) {
    // A blue picture with a transparent hole.
    Texture page(
        size, size,
        [] {
            Image image(size, size);
            const std::uint32_t packed = blue.Premultiplied();
            for (int y = 0; y < size; ++y) {
                for (int x = 0; x < size; ++x) {
                    if (x / 8 != 4 || y / 8 != 4) std::memcpy(image.At(x, y), &packed, 4);
                }
            }
            return image;
        },
        errors);
    const Sprite holed{.texture = &page, .source = {0, 0, size, size}, .pixelsPerUnit = 1};
    const auto drawFrame = [&](float x, Color cover) {
        Begin();
        FillWith(red);
        painter.Draw(sprite, {}, Rect{x, 0, 8, 8});
        painter.Draw(BoxLook(cover, 0), {}, Rect{-size, -size, 3 * size, 3 * size});
        painter.End();
        window.Present();
        return painter.DrawCalls();
    };
    drawFrame(0, green);
    drawFrame(0, green);
    EXPECT_EQ(drawFrame(20, green), 0u);
    EXPECT_EQ(At(30, 4), green);
    EXPECT_GT(drawFrame(20, green.Faded(0.5f)), 0u);
    EXPECT_GT(drawFrame(40, green.Faded(0.5f)), 0u);

    Begin();
    FillWith(red);
    painter.Draw(holed, {}, Rect{-size, -size, 3 * size, 3 * size});
    EXPECT_EQ(At(44, 20), red);
    EXPECT_EQ(At(2, 2), blue);
}

TEST_F(PainterTest, ThePartsAroundAnOpaqueShapeAreDrawnCorrectly) {
    constexpr int largeSize = 256;
    window.Resize(largeSize, largeSize);
    const Vector2 middle{largeSize / 2, largeSize / 2};
    const auto drawFrame = [&](const Matrix3x2& place, const Rect& box, int strips) {
        painter.Begin();
        painter.Draw(sprite, place, Rect{-100, -90, 200, 180}, {.tint = {1, 1, 1, 0.5f}});
        // The painter leaves out everything behind one large opaque box. Several strips cover the same area, but each
        // is too small to hide much, so the painter then draws everything. Both pictures must be equal.
        for (int i = 0; i < strips; ++i) {
            const float width = box.width / static_cast<float>(strips);
            painter.Draw(BoxLook(red, 0), {}, Rect{box.x + static_cast<float>(i) * width, box.y, width, box.height});
        }
        painter.End();
        return painter.ReadPixels();
    };
    const Matrix3x2 places[] = {Matrix3x2::Place(middle, 0, {1, 1}), Matrix3x2::Place(middle, 0, {-1, 0.9f}),
                                Matrix3x2::Place(middle, 20, {1, 1})};
    for (const Matrix3x2& place : places) {
        for (const Rect box : {Rect{64, 64, 128, 128}, Rect{0, 40, 256, 64}, Rect{128, 0, 128, 256}}) {
            const Image whole = drawFrame(place, box, 8), around = drawFrame(place, box, 1);
            int different = 0;
            for (std::size_t i = 0; i < whole.Pixels().size(); ++i) {
                different += std::abs(whole.Pixels()[i] - around.Pixels()[i]) > 1;
            }
            EXPECT_EQ(different, 0) << "transform " << &place - places << ", box at x = " << box.x;
        }
    }
}

TEST_F(PainterTest, TexturesOfHiddenSpritesAreLoadedInTheBackground) {
    constexpr int pageSize = 1024;  // a hidden picture of this size is uploaded over several frames
    std::thread::id maker;
    // Hides the picture behind a box for `frames` frames, or until its texture is uploaded. Then shows it.
    for (const int frames : {0, 1, 3, 1000}) {
        const Texture page(
            pageSize, pageSize,
            [&maker] {
                maker = std::this_thread::get_id();
                Image image(pageSize, pageSize);
                for (int y = 0; y < pageSize; ++y) {
                    const std::uint32_t packed = (y < pageSize / 2 ? red : blue).Premultiplied();
                    for (int x = 0; x < pageSize; ++x) std::memcpy(image.At(x, y), &packed, 4);
                }
                return image;
            },
            errors);
        const Sprite picture{.texture = &page, .source = {0, 0, pageSize, pageSize}, .pixelsPerUnit = 1};
        int covered = 0;
        for (; covered < frames && (covered == 0 || !painter.IsPrepared()); ++covered) {
            Begin();
            painter.Draw(picture, {}, Rect{0, 0, size, size});
            FillWith(green);
            EXPECT_EQ(At(8, 8), green);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        if (frames == 1000) {
            EXPECT_GT(covered, 3);
            EXPECT_LT(covered, frames);
        }
        Begin();
        painter.Draw(picture, {}, Rect{0, 0, size, size});
        EXPECT_EQ(At(8, 8), blue) << frames;
        EXPECT_EQ(At(8, 56), red) << frames;
        EXPECT_EQ(maker != std::this_thread::get_id(), frames > 0);
    }
}

TEST_F(PainterTest, ATextureThatCannotBeCreatedIsReportedAndStaysTransparent) {
    const Texture page(size, size, []() -> Image { throw std::runtime_error("damaged"); }, errors);
    const Sprite picture{.texture = &page, .source = {0, 0, size, size}, .pixelsPerUnit = 1};
    Begin();
    FillWith(red);
    painter.Draw(picture, {}, Rect{0, 0, size, size});
    EXPECT_EQ(At(8, 8), red);
    EXPECT_EQ(reported, 1);
}

TEST_F(PainterTest, RedrawingOnlyTheChangesGivesTheSamePictureAsDrawingTheWholeWindow) {
    constexpr int largeSize = 256;
    window.Resize(largeSize, largeSize);
    std::minstd_rand random;
    const auto any = [&](int from, int to) {
        return static_cast<float>(from + static_cast<int>(random() / 7) % (to - from));
    };
    std::vector<Rect> places(12);
    for (Rect& place : places) place = {any(0, 250), any(0, 250), any(4, 90), any(4, 90)};
    const auto drawFrame = [&] {
        painter.Begin({0.2f, 0.3f, 0.4f, 1});
        for (std::size_t i = 0; i < places.size(); ++i) {
            const Rect& place = places[i];
            const bool isMasked = i % 4 == 1, isClipped = i % 4 == 2;
            if (isClipped) painter.PushClip({}, places[0].Grown(30));
            if (isMasked) {
                painter.BeginMask(i % 8 == 1 ? MaskSide::Inside : MaskSide::Outside);
                painter.Draw(BoxLook(Colors::White, 20), {}, places[i - 1].Grown(20));
                painter.EndMask();
            }
            painter.Draw(BoxLook({0, 0, 0, 0.5f}, 10, 12), {}, place);
            painter.Draw(sprite, Matrix3x2::Place({}, static_cast<float>(i), {1, 1}), place, {.tint = {1, 1, 1, 0.6f}});
            if (isMasked) painter.PopMask();
            if (isClipped) painter.PopClip();
        }
        painter.End();
        const Image frame = painter.ReadPixels();
        window.Present();
        return frame;
    };
    for (int frame = 1; frame <= 60; ++frame) {
        places[static_cast<std::size_t>(any(0, 12))].x += any(-40, 40);
        const Image inParts = drawFrame();
        if (frame % 6 != 0) continue;
        // After a resize, the window is drawn completely.
        window.Resize(largeSize, largeSize);
        const Image whole = drawFrame();
        ASSERT_TRUE(std::ranges::equal(inParts.Pixels(), whole.Pixels())) << frame;
    }
}

TEST_F(PainterTest, TwoWindowsCanBeDrawnAtTheSameTime) {
    Window otherWindow({.title = "Other", .width = 32, .height = 16, .display = Display::None});
    Painter other(otherWindow);
    Begin();
    other.Begin(green);
    FillWith(red);
    other.End();
    painter.End();
    EXPECT_EQ(other.ReadPixels().Width(), 32);
    EXPECT_EQ(other.ReadPixels().At(3, 3)[1], 255);
    EXPECT_EQ(At(3, 3), red);
}

TEST_F(PainterTest, AFrameFillsTheWindowAfterAResize) {
    window.Resize(200, 100);
    EXPECT_EQ(std::get<ResizeEvent>(window.Events().back()).width, 200);
    Begin();
    painter.Draw(BoxLook(red, 0), {}, Rect{0, 0, 200, 100});
    painter.End();
    const Image frame = painter.ReadPixels();
    EXPECT_EQ(frame.Width(), 200);
    EXPECT_EQ(frame.Height(), 100);
    EXPECT_EQ(frame.At(199, 0)[0], 255);
    EXPECT_EQ(frame.At(0, 99)[0], 255);
}

}
