#pragma once

#include "Engine/Drawing/Texture.h"

namespace Engine::Drawing {

// Uploads textures to a graphics context when they are first needed, and frees them there after they were destroyed. A
// texture belongs to the first store that binds it.
class TextureStore {
public:
    void Bind(const Texture& texture);

    // Does a part of the work of `Bind` in advance, so that a later `Bind` takes less time. Uploads up to `pixels`
    // pixels and subtracts them from `pixels`. Returns true once the texture is completely uploaded.
    bool Prepare(const Texture& texture, int& pixels);

    // Whether the texture is completely uploaded.
    static bool Has(const Texture& texture) {
        return !texture.m_make && !texture.m_making.valid() && texture.m_waiting.empty();
    }

    // Call this only while the store's OpenGL context is current.
    void FreeDestroyedTextures();

private:
    void BindWithoutUpload(const Texture& texture);
    // The texture must be bound.
    static void Upload(const Texture& texture, int& pixels);

    // Ids of destroyed textures that are still to be freed. Textures hold only a weak pointer to this list, because
    // they may outlive the store.
    std::shared_ptr<std::vector<unsigned>> m_abandoned = std::make_shared<std::vector<unsigned>>();
};

}
