#pragma once

#include "Engine/Drawing/DrawList.h"
#include "Engine/Drawing/TextureStore.h"
#include "Engine/Math/Color.h"

#include <array>

namespace Engine::Drawing {

// The window's OpenGL context must be current during every call.
class GraphicsCard {
public:
    GraphicsCard();
    ~GraphicsCard();

    // Call `list.Measure` first.
    void Draw(const DrawList& list, std::span<const PixelRect> areas, int width, int height, Color background);

    // Uploads a few textures of hidden shapes. Called in every frame, so that the textures don't all have to be uploaded
    // at once when the shapes become visible. Returns true when all textures of the list are uploaded.
    bool Prepare(const DrawList& list);

    Image ReadPixels(int width, int height) const;

    std::size_t DrawCalls() const { return m_callCount; }

private:
    // Each kind of shape has its own shader program. This is much faster than one program that branches for each pixel.
    enum class Kind : std::uint8_t { Picture, Recoloured, Letters, Box, Count };
    struct Program {
        unsigned id = 0;
        int viewport = 0;
    };
    // A draw call: consecutive shapes that differ only in their vertices.
    struct Call {
        const Shape* firstShape;
        PixelRect clip;
        std::size_t firstIndex;
        std::size_t indexCount;
        bool isGround;  // is opaque and fills the area, so it needs no blending
    };

    const Program& ProgramFor(const Shape& shape);
    static Program Compile(Kind kind, bool isMask);
    void DrawArea(const DrawList& list, const PixelRect& area, int width, int height);
    void Run(const Call& call, int width, int height);

    TextureStore m_textures;
    std::array<Program, 2 * static_cast<std::size_t>(Kind::Count)> m_programs;
    unsigned m_samplerWithoutMipmaps = 0;
    unsigned m_arrays = 0;
    unsigned m_vertices = 0;
    unsigned m_indices = 0;

    std::vector<Call> m_calls;
    std::vector<std::uint32_t> m_callIndices;
    std::size_t m_callCount = 0;
    std::vector<const Texture*> m_coming;
};

}
