#pragma once

#include "Engine/Drawing/DrawList.h"
#include "Engine/Drawing/TextureStore.h"
#include "Engine/Math/Color.h"

#include <array>

namespace Engine::Drawing {

// Draws shapes with OpenGL. The window's OpenGL context must be current during every call.
class GraphicsCard {
public:
    GraphicsCard();
    ~GraphicsCard();

    // Redraws these areas of a window: the background and the shapes of the list. Call `list.Measure` first.
    void Draw(const DrawList& list, std::span<const PixelRect> areas, int width, int height, Color background);

    // Uploads a few textures of hidden shapes. Called in every frame, so that the textures don't all have to be uploaded
    // at once when the shapes become visible. Returns true when all textures of the list are uploaded.
    bool Prepare(const DrawList& list);

    Image ReadPixels(int width, int height) const;

    // Number of draw calls in the last frame.
    std::size_t Calls() const { return m_callCount; }

private:
    // Each kind of shape has its own shader program. This is much faster than one program that branches for each pixel.
    enum class Kind : std::uint8_t { Picture, Recoloured, Letters, Box, Count };
    struct Program {
        unsigned id = 0;
        int viewport = 0;
    };
    // A draw call: consecutive shapes that differ only in their vertices.
    struct Call {
        const Shape* shape;  // the first shape
        PixelRect clip;
        std::size_t firstIndex;
        std::size_t indexCount;
        bool isGround;  // is opaque and fills the area, so it needs no blending
    };

    // Compiles the program when it is first used. Most programs for masks are never needed.
    const Program& ProgramFor(const Shape& shape);
    static Program Compile(Kind kind, bool isMask);
    void DrawArea(const DrawList& list, const PixelRect& area, int width, int height);
    void Run(const Call& call, int width, int height);

    TextureStore m_textures;
    std::array<Program, 2 * static_cast<std::size_t>(Kind::Count)> m_programs;
    unsigned m_enlarging = 0;  // sampler without mipmaps
    unsigned m_arrays = 0;
    unsigned m_vertices = 0;
    unsigned m_indices = 0;

    std::vector<Call> m_calls;            // draw calls of the area that is being drawn
    std::vector<std::uint32_t> m_listed;  // vertex indices of these draw calls
    std::size_t m_callCount = 0;
    std::vector<const Texture*> m_coming;
};

}
