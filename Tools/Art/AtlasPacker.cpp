#include "Tools/Art/AtlasPacker.h"

#include <algorithm>
#include <cstring>
#include <numeric>
#include <stdexcept>

namespace Tools::Art {

namespace {

constexpr int PageSize = 2048;
constexpr int Step = 4;
// Free pixels around each picture, filled with its edge.
constexpr int Margin = 4;

int RoundedUp(int value) { return (value + Step - 1) / Step * Step; }

// The upper outline of what already lies on a page, in columns of `Step` pixels. A picture goes where its lower edge
// ends up highest, leftmost among equals.
class Skyline {
public:
    bool Place(int width, int height, int& x, int& y) {
        int columns = width / Step;
        int best = -1, lowest = PageSize + 1;
        for (int start = 0; start + columns <= int(m_depth.size()); ++start) {
            int top = *std::max_element(m_depth.begin() + start, m_depth.begin() + start + columns);
            if (top + height <= PageSize && top < lowest) {
                lowest = top;
                best = start;
            }
        }
        if (best < 0) return false;
        x = best * Step;
        y = lowest;
        std::fill_n(m_depth.begin() + best, columns, lowest + height);
        return true;
    }

    int Depth() const { return *std::max_element(m_depth.begin(), m_depth.end()); }

private:
    std::vector<int> m_depth = std::vector<int>(PageSize / Step, 0);
};

// Copies a picture to its place and repeats its edge around it.
void Paste(const Picture& picture, Engine::Assets::AtlasPage& page, int left, int top) {
    for (int y = -Margin; y < picture.height + Margin; ++y) {
        for (int x = -Margin; x < picture.width + Margin; ++x) {
            const uint8_t* from =
                picture.At(std::clamp(x, 0, picture.width - 1), std::clamp(y, 0, picture.height - 1));
            std::memcpy(page.pixels.data() + (size_t(top + y) * page.width + size_t(left + x)) * 4, from, 4);
        }
    }
}

// Slices are told from the box; a page knows the pixels, which may reach beyond it.
float Border(float slice, float outset) { return slice > 0 ? std::max(slice + outset, 0.f) : 0.f; }

}

Engine::Assets::Atlas PackAtlas(const std::vector<ListedPicture>& pictures) {
    // Tall ones first: the outline stays flat.
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), 0);
    std::sort(order.begin(), order.end(), [&](size_t a, size_t b) {
        int heightA = pictures[a].drawing.picture.height, heightB = pictures[b].drawing.picture.height;
        return heightA != heightB ? heightA > heightB : a < b;
    });

    Engine::Assets::Atlas atlas;
    atlas.sprites.resize(pictures.size());
    std::vector<Skyline> outlines;
    for (size_t index : order) {
        const auto& [name, drawing, pixelsPerUnit] = pictures[index];
        int width = RoundedUp(drawing.picture.width + 2 * Margin);
        int height = RoundedUp(drawing.picture.height + 2 * Margin);
        if (width > PageSize || height > PageSize) throw std::runtime_error(name + " is larger than a page");
        int x = 0, y = 0;
        size_t page = 0;
        while (true) {
            if (page == outlines.size()) outlines.emplace_back();
            if (outlines[page].Place(width, height, x, y)) break;
            ++page;
        }
        Engine::Assets::AtlasSprite& sprite = atlas.sprites[index];
        sprite.name = name;
        sprite.page = uint16_t(page);
        sprite.x = uint16_t(x + Margin);
        sprite.y = uint16_t(y + Margin);
        sprite.width = uint16_t(drawing.picture.width);
        sprite.height = uint16_t(drawing.picture.height);
        const Edges &outset = drawing.outset, &slice = drawing.slice;
        sprite.outset = {outset.left, outset.top, outset.right, outset.bottom};
        sprite.border = {Border(slice.left, outset.left), Border(slice.top, outset.top),
            Border(slice.right, outset.right), Border(slice.bottom, outset.bottom)};
        sprite.pivotX = drawing.pivotX;
        sprite.pivotY = drawing.pivotY;
        sprite.pixelsPerUnit = pixelsPerUnit;
    }

    for (const Skyline& outline : outlines) {
        auto& page = atlas.pages.emplace_back();
        page.width = PageSize;
        page.height = uint16_t(outline.Depth());
        page.pixels.resize(size_t(page.width) * page.height * 4);
    }
    for (size_t i = 0; i < pictures.size(); ++i) {
        const auto& sprite = atlas.sprites[i];
        Paste(pictures[i].drawing.picture, atlas.pages[sprite.page], sprite.x, sprite.y);
    }
    return atlas;
}

}
