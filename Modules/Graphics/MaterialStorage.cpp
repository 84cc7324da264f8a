#include "Modules/Graphics/MaterialStorage.h"

#include <algorithm>
#include <bit>

namespace Velmora::Graphics {

MaterialStorage::MaterialStorage() {
    AddTemplate("Default", Shader::Sprite);
    AddTemplate("Gradient", Shader::Gradient);
    AddTemplate("Lookup", Shader::Lookup);
}

const Material* MaterialStorage::FindTemplate(std::string_view name) const {
    const auto found = std::ranges::find(m_templates, name, [](const auto& material) { return material->name; });
    return found == m_templates.end() ? nullptr : found->get();
}

Material& MaterialStorage::AddTemplate(std::string name, Shader shader) {
    return *m_templates.emplace_back(std::make_unique<Material>(std::move(name), shader));
}

const Material& MaterialStorage::Get(const Material* base, const TextureHandle& mainTexture, const MaterialProps& props) {
    if (!base) base = &DefaultTemplate();
    // A destroyed texture is treated like null.
    const TextureHandle texture = mainTexture ? mainTexture : TextureHandle();
    if (!texture && props.IsEmpty()) return *base;
    const Key key{*base, texture, props};
    std::unique_ptr<Material>& material = m_materials[key];
    if (!material) {
        const std::string which = texture ? "texture " + std::to_string(texture->Version()) : "variant";
        material = std::make_unique<Material>(base->name + " (" + which + ")", *base);
        if (texture) material->mainTexture = texture;
        props.ApplyTo(*material);
        m_recipes.emplace(material.get(), key);
    }
    return *material;
}

const Material* MaterialStorage::GetVariant(const Material* base, int32_t propertyId, const TextureHandle& texture) {
    if (!base) return nullptr;
    const auto made = m_recipes.find(base);
    Key recipe = made != m_recipes.end() ? made->second : Key{*base, {}, {}};
    recipe.props.SetTexture(propertyId, texture);
    return &Get(recipe.base.Get(), recipe.mainTexture, recipe.props);
}

void MaterialStorage::Sweep() {
    if (std::erase_if(m_materials, [](const auto& entry) { return !entry.first.IsAlive(); }) == 0) return;
    m_recipes.clear();
    for (const auto& [key, material] : m_materials) m_recipes.emplace(material.get(), key);
}

bool MaterialStorage::Key::operator==(const Key& other) const {
    return base.Identity() == other.base.Identity() && mainTexture.Identity() == other.mainTexture.Identity() &&
           props == other.props;
}

bool MaterialStorage::Key::IsAlive() const {
    return base && (!mainTexture.Identity() || mainTexture) && props.TexturesAlive();
}

size_t MaterialStorage::Hash::operator()(const Key& key) const {
    size_t hash = HashWith(key.props.Hash(), std::bit_cast<size_t>(key.base.Identity()));
    return HashWith(hash, std::bit_cast<size_t>(key.mainTexture.Identity()));
}

}
