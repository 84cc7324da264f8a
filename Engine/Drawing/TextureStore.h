#pragma once

#include "Engine/Drawing/Texture.h"

namespace Engine::Drawing {

// The textures of one graphics context: brings their pixels to the card when they are first needed, and frees what was
// destroyed. A texture belongs to the first store that saw it.
class TextureStore {
public:
    // Binds the texture, with every change so far, to the active unit.
    void Bind(const Texture& texture);

    // Does a little of what `Bind` would have to do later: has the picture made beside the game, then brings so many of its
    // pixels to the card, which it takes from `pixels`. True once all of them are there.
    bool Prepare(const Texture& texture, int& pixels);

    // Whether the texture is all on the card.
    static bool Has(const Texture& texture) {
        return !texture.m_make && !texture.m_making.valid() && texture.m_waiting.empty();
    }

    // Frees textures whose objects are gone. Call while the context is current.
    void FreeAbandoned();

private:
    void BindWhatIsThere(const Texture& texture);
    // To the texture that is bound, until `pixels` are used up.
    static void Bring(const Texture& texture, int& pixels);

    // Outlives the store's textures or not, as it comes: they leave their ids here if it is still there.
    std::shared_ptr<std::vector<unsigned>> m_abandoned = std::make_shared<std::vector<unsigned>>();
};

}
