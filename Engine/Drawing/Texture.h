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

// A picture for the graphics card. It may be made anywhere, also on a worker thread or without a window: its pixels
// travel to the card when a painter first draws with it.
class Texture : public Mortal {
public:
    // Mipmaps keep a picture smooth that is drawn smaller than it is. With them, leave 4 transparent pixels around each
    // sprite of a page, or neighbours shine through.
    explicit Texture(Image image, Mipmaps mipmaps = Mipmaps::Yes);
    // One whose picture is made, in this size, when it is first seen, or on a thread of its own before. If `make` throws,
    // `errors` hears of it, and nothing is seen.
    Texture(int width, int height, std::function<Image()> make, const ErrorReporter& errors);
    ~Texture();

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    PixelFormat Format() const { return m_format; }

    // Another number for every texture there ever was, and for each of its changes: what is the same looks the same.
    std::uint64_t Version() const { return m_version; }

    // Whether nothing shines through any pixel between these corners, which are parts of its size.
    bool IsOpaque(Vector2 from, Vector2 to) const;

    // Puts `part` into the picture with its upper left corner at (x, y), from the next frame on.
    void Change(int x, int y, const Image& part);

private:
    friend class TextureStore;

    // Of the picture, or of one of its smaller copies, each half as large as the one before.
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

    static Made MakeAnywhere(const std::function<Image()>& make);
    static std::vector<Part> WithSmallerCopies(Image image);
    // Has the picture made beside the game; true once it is.
    bool MakeSoon() const;
    void Make() const;

    int m_width;
    int m_height;
    PixelFormat m_format;
    Mipmaps m_mipmaps;
    std::uint64_t m_version;
    const ErrorReporter* m_errors = nullptr;
    mutable std::function<Image()> m_make;
    mutable std::future<Made> m_making;
    // How many squares of its picture are opaque between the upper left corner and each of them.
    mutable std::vector<std::uint32_t> m_opaque;
    // What the card has yet to get: the whole picture first, then its smaller copies and its changes.
    mutable std::vector<Part> m_waiting;
    mutable unsigned m_id = 0;
    mutable std::weak_ptr<std::vector<unsigned>> m_abandoned;
};

}
