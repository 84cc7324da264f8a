#pragma once

#include <memory>
#include <unordered_map>

#include "Modules/Graphics/MaterialProps.h"

namespace Velmora::Graphics {

// The materials of all generated meshes of an application: one for each recipe, so that whatever looks alike is drawn in one
// go. They belong to the storage, and live as long as their templates and textures.
class MaterialStorage {
public:
    MaterialStorage();

    // Materials by name, from which others are made: "Default", "Gradient" and "Lookup", and what was added. An unknown name
    // gives null.
    const Material* FindTemplate(std::string_view name) const;
    // To be filled in before anything is made from it.
    Material& AddTemplate(std::string name, Shader shader);
    const Material& DefaultTemplate() const { return *m_templates.front(); }

    // The material that draws `mainTexture` as `base` says, or as the default one where that is missing.
    const Material& Get(const Material* base, const TextureHandle& mainTexture, const MaterialProps& props = {});

    // The same material with another texture in one property, or without one. What was not made here is the template itself.
    const Material* GetVariant(const Material* base, int32_t propertyId, const TextureHandle& texture);

    // Frees the materials of which a texture or template is gone.
    void Sweep();

private:
    struct Key {
        Engine::Handle<const Material> base;
        TextureHandle mainTexture;
        MaterialProps props;

        bool operator==(const Key& other) const;
        bool IsAlive() const;
    };
    struct Hash {
        size_t operator()(const Key& key) const;
    };

    std::vector<std::unique_ptr<Material>> m_templates;
    std::unordered_map<Key, std::unique_ptr<Material>, Hash> m_materials;
    std::unordered_map<const Material*, Key> m_recipes;
};

}
