#pragma once

#include "Engine/Drawing/DrawList.h"
#include "Engine/Drawing/TextureStore.h"
#include "Engine/Math/Color.h"

namespace Engine::Drawing {

// The only place that speaks to OpenGL, apart from textures. Its window's context has to be current in every call.
class GraphicsCard {
public:
    GraphicsCard();
    ~GraphicsCard();

    // Fills a window of this size with the background and what is listed.
    void Draw(const DrawList& list, int width, int height, Color background);

    Image ReadPixels(int width, int height) const;

private:
    struct Program {
        unsigned id;
        int viewport;
    };

    static Program Compile(bool isMask);
    void Apply(const Batch& batch, int width, int height);

    TextureStore m_textures;
    Program m_showing;
    Program m_masking;
    unsigned m_arrays = 0;
    unsigned m_vertices = 0;
    unsigned m_indices = 0;
};

}
