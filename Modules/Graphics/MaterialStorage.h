#pragma once

#include <memory>
#include <unordered_map>

#include "Modules/Graphics/MaterialProps.h"

namespace Velmora::Graphics {

// The materials of all generated meshes of an application. Equal requests get the same material, so that meshes with
// the same material can be drawn together.
class MaterialStorage {
public:
    MaterialStorage();

    // The name is "Default", "Gradient", "Lookup" or one that was added.
    const Material* FindTemplate(std::string_view name) const;
    // The template must be complete before any material is made from it.
    Material& AddTemplate(std::string name, Shader shader);
    const Material& DefaultTemplate() const { return *m_templates.front(); }

    // If `base` is null, the default template is used.
    const Material& Get(const Material* base, const TextureHandle& mainTexture, const MaterialProps& props = {});

    // Returns a material that is like `base`, but has `texture` as the property `propertyId`. A null texture restores
    // the value of the template. `base` is a template or a material from this storage. Returns null if `base` is null.
    const Material* GetVariant(const Material* base, int32_t propertyId, const TextureHandle& texture);

    // Frees the materials whose texture or template is destroyed.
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
