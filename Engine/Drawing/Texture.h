#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/Math/Vector2.h"
#include "Engine/Objects/Handle.h"
#include "Engine/Tasks/ErrorReporter.h"

#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <vector>

namespace Engine::Drawing {

enum class Mipmaps { No, Yes };

// A picture for the graphics card. It can be created on any thread, also without a window.
class Texture : public HandleTarget {
public:
    // Mipmaps need 4 free pixels around each sprite of an atlas page, or neighbouring sprites bleed into each other.
    explicit Texture(Image image, Mipmaps mipmaps = Mipmaps::Yes);
    // Calls `make` when the picture is first needed or earlier, possibly on another thread. If `make` throws, the error
    // is reported to `errors` and the texture stays transparent.
    Texture(int width, int height, std::function<Image()> make, const ErrorReporter& errors);
    ~Texture();

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    PixelFormat Format() const { return m_format; }

    // Unique for every texture and for every change of it.
    std::uint64_t Version() const { return m_version; }

    // Whether all pixels between these texture coordinates are known to be opaque.
    bool IsOpaque(Vector2 from, Vector2 to) const;

    // Copies `part` into the picture, with its upper left corner at (x, y).
    void Change(int x, int y, const Image& part);

private:
    friend class TextureStore;

    // Pixels that are still to be uploaded.
    struct Part {
        int level;
        int x;
        int y;
        Image image;
        int rowsOnCard = 0;
    };
    struct Made {
        std::vector<Part> parts;
        std::vector<std::uint32_t> opaque;
    };

    static Made MakeOnAnyThread(const std::function<Image()>& make);
    static std::vector<Part> WithSmallerCopies(Image image);
    // Returns whether the picture is finished.
    bool MakeInBackground() const;
    void Make() const;

    int m_width;
    int m_height;
    PixelFormat m_format;
    Mipmaps m_mipmaps;
    std::uint64_t m_version;
    const ErrorReporter* m_errors = nullptr;
    mutable std::function<Image()> m_make;
    mutable std::future<Made> m_making;
    // The picture is divided into squares of 8 x 8 pixels. For each corner of a square, this is the number of fully
    // opaque squares between that corner and the picture's upper left corner (a summed-area table).
    mutable std::vector<std::uint32_t> m_opaque;
    mutable std::vector<Part> m_waiting;
    mutable unsigned m_id = 0;
    mutable std::weak_ptr<std::vector<unsigned>> m_abandoned;
};

}
