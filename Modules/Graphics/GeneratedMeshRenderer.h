#pragma once

#include "Modules/Graphics/IPatchableMeshRenderer.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Graphics {

// Draws a mesh that the derived class builds. The mesh is rebuilt when the component is enabled, when a setter or a
// template has changed a member, and when sprites were loaded or unloaded. It is also rebuilt when an animation clip
// has changed a text, such as the name of a sprite, but not when a clip has changed numbers or colours.
class GeneratedMeshRenderer : public MeshRenderer, public IPatchableMeshRenderer {
public:
    GeneratedMeshRenderer(Engine::Scene& scene, SharedGraphics& graphics) : MeshRenderer(scene), m_graphics(graphics) {}

    // Name of the Material that is copied for each texture of the mesh.
    std::string material = "Default";
    // Uses `other` instead of the Material that is named in `material`. Null returns to `material`.
    void SetSharedMaterial(const Material* other);
    // The Material that is copied. Null if the name in `material` is unknown. The mesh then uses "Default".
    const Material* Template() const;

    MeshRenderer& Renderer() override { return *this; }

    void Rebuild();
    // Called after the object's template has set the members, and after an animation clip has changed a text.
    void AfterLoad() {
        if (IsActive()) Rebuild();
    }

    RECORD(GeneratedMeshRenderer);

protected:
    void OnEnable() override;
    void OnDisable() override;
    // Called when sprites were loaded or unloaded, since names may now refer to other sprites.
    virtual void OnAtlasesChanged() { Rebuild(); }

    // Fills the empty mesh, and adds the texture of each of its parts to `textures`.
    virtual void Build(Graphics::Mesh& empty, std::vector<TextureHandle>& textures) = 0;

    template <class T>
    void Change(T& member, const T& value) {
        if (member == value) return;
        member = value;
        AfterLoad();
    }
    // Ignores differences that are too small to see.
    void Change(Color& member, Color value);

private:
    SharedGraphics& m_graphics;
    Engine::Handle<const Material> m_ownTemplate;
    Engine::Subscription m_atlasesChanged;
};

}
