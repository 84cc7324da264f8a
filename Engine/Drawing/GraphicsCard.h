#pragma once

#include "Engine/Drawing/DrawList.h"
#include "Engine/Drawing/TextureStore.h"
#include "Engine/Math/Color.h"

#include <array>

namespace Engine::Drawing {

// The only place that speaks to OpenGL, apart from textures. Its window's context has to be current in every call.
class GraphicsCard {
public:
    GraphicsCard();
    ~GraphicsCard();

    // Draws these areas of a window anew: the background and what is listed, once it has been measured.
    void Draw(const DrawList& list, std::span<const PixelRect> areas, int width, int height, Color background);

    // Brings a little of what lies covered to the card: it may be seen soon, and then all of it would be needed at once. True
    // once everything is there.
    bool Prepare(const DrawList& list);

    Image ReadPixels(int width, int height) const;

    // How often the card was called in the last frame.
    std::size_t Calls() const { return m_callCount; }

private:
    // Small programs for each kind of shape cost far less than one that chooses for each pixel.
    enum class Kind : std::uint8_t { Picture, Recoloured, Letters, Box, Count };
    struct Program {
        unsigned id = 0;
        int viewport = 0;
    };
    // Shapes that follow each other and differ only in their corners.
    struct Call {
        const Shape* shape;  // the first of them
        PixelRect clip;
        std::size_t firstIndex;
        std::size_t indexCount;
        bool isGround;  // fills the area, so that nothing shines through
    };

    // Compiled when it is first needed: masks are rare.
    const Program& ProgramFor(const Shape& shape);
    static Program Compile(Kind kind, bool isMask);
    void DrawArea(const DrawList& list, const PixelRect& area, int width, int height);
    void Run(const Call& call, int width, int height);

    TextureStore m_textures;
    std::array<Program, 2 * static_cast<std::size_t>(Kind::Count)> m_programs;
    unsigned m_enlarging = 0;  // reads pictures without their smaller copies
    unsigned m_arrays = 0;
    unsigned m_vertices = 0;
    unsigned m_indices = 0;

    // Of the area that is being drawn.
    std::vector<Call> m_calls;
    std::vector<std::uint32_t> m_listed;
    std::size_t m_callCount = 0;
    std::vector<const Texture*> m_coming;
};

}
