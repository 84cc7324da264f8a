#include "Tools/Art/AtlasPacker.h"

#include <algorithm>
#include <cstring>
#include <numeric>
#include <stdexcept>

namespace Tools::Art {

using Engine::Drawing::Image;

namespace {

// Small pictures share pages of this size. Each larger picture has its own page, so that a screen loads only the large
// pictures that it shows.
constexpr int pageSize = 512;
// A small picture has at most this many pixels, including the free pixels around it.
constexpr int mostShared = 128 * 128;
// Some phones do not support larger textures.
constexpr int largestPage = 4096;

// Pictures start at multiples of 4 pixels and have 4 free pixels around them. So neighbours do not mix in the mipmaps
// of half and quarter size.
constexpr int step = 4;

int RoundedUp(int value) { return (value + step - 1) / step * step; }

// A page that is filled from the top. It is divided into columns of `step` pixels, and stores only how far down the
// pictures reach in each column.
class Outline {
public:
    Outline(int width, int height) : m_height(height), m_depths(static_cast<std::size_t>(width / step), 0) {}

    bool Place(int width, int height, int& x, int& y) {
        const int columns = width / step;
        int best = -1;
        y = m_height + 1;
        for (int start = 0; start + columns <= static_cast<int>(m_depths.size()); ++start) {
            const int top = *std::max_element(m_depths.begin() + start, m_depths.begin() + start + columns);
            if (top + height <= m_height && top < y) {
                y = top;
                best = start;
            }
        }
        if (best < 0) return false;
        x = best * step;
        std::fill_n(m_depths.begin() + best, columns, y + height);
        return true;
    }

    Image EmptyPage() const {
        return {static_cast<int>(m_depths.size()) * step, *std::max_element(m_depths.begin(), m_depths.end())};
    }

private:
    int m_height;
    std::vector<int> m_depths;
};

void Paste(const Picture& picture, Image& page, int left, int top) {
    const Image& image = picture.image;
    // The free pixels around a seamless picture repeat its edge.
    const int edge = picture.sprite.margin > 0 ? 0 : step;
    for (int y = -edge; y < image.Height() + edge; ++y) {
        for (int x = -edge; x < image.Width() + edge; ++x) {
            const auto* pixel = image.At(std::clamp(x, 0, image.Width() - 1), std::clamp(y, 0, image.Height() - 1));
            std::memcpy(page.At(left + x, top + y), pixel, 4);
        }
    }
}

bool LookAlike(const Picture& a, const Picture& b) {
    return a.image.Width() == b.image.Width() && std::ranges::equal(a.image.Pixels(), b.image.Pixels()) &&
           a.sprite.margin == b.sprite.margin;
}

}

Engine::Assets::AtlasFile PackAtlas(std::span<const Picture> pictures) {
    // Tall pictures first, because that keeps the outline flat.
    std::vector<std::size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), 0);
    std::sort(order.begin(), order.end(), [&](std::size_t a, std::size_t b) {
        const int heightA = pictures[a].image.Height(), heightB = pictures[b].image.Height();
        return heightA != heightB ? heightA > heightB : a < b;
    });

    Engine::Assets::AtlasFile atlas;
    atlas.entries.resize(pictures.size());
    std::vector<Outline> outlines;
    for (const std::size_t index : order) {
        const Picture& picture = pictures[index];
        const int width = RoundedUp(picture.image.Width() + 2 * step);
        const int height = RoundedUp(picture.image.Height() + 2 * step);
        if (width > largestPage || height > largestPage) {
            throw std::runtime_error(picture.sprite.name + " is larger than a page");
        }
        auto& entry = atlas.entries[index];
        const auto twin = std::find_if(order.begin(), std::find(order.begin(), order.end(), index),
                                       [&](std::size_t other) { return LookAlike(pictures[other], picture); });
        if (*twin != index) {
            const auto& [sprite, sharedPage] = atlas.entries[*twin];
            entry = {picture.sprite, sharedPage};
            entry.sprite.source = sprite.source;
            continue;
        }
        const bool isShared = width * height <= mostShared && std::max(width, height) <= pageSize;
        int x = 0, y = 0;
        std::size_t page = isShared ? 0 : outlines.size();
        while (page == outlines.size() || !outlines[page].Place(width, height, x, y)) {
            if (page < outlines.size()) {
                ++page;
            } else {
                outlines.emplace_back(isShared ? pageSize : width, isShared ? pageSize : height);
            }
        }
        entry = {picture.sprite, page};
        entry.sprite.source.x = static_cast<float>(x + step);
        entry.sprite.source.y = static_cast<float>(y + step);
    }

    for (const Outline& outline : outlines) atlas.pages.push_back(outline.EmptyPage());
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const auto& [sprite, page] = atlas.entries[i];
        Paste(pictures[i], atlas.pages[page], static_cast<int>(sprite.source.x), static_cast<int>(sprite.source.y));
    }
    return atlas;
}

}
