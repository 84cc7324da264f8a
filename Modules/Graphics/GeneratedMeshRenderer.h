#pragma once

#include "Modules/Graphics/IPatchableMeshRenderer.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Graphics {

// Draws a mesh that it makes itself: when it appears, when a member has changed, and when sprites have come or gone. Those
// derived from it say what the mesh is.
class GeneratedMeshRenderer : public MeshRenderer, public IPatchableMeshRenderer {
public:
    GeneratedMeshRenderer(Engine::Scene& scene, SharedGraphics& graphics) : MeshRenderer(scene), m_graphics(graphics) {}

    // The template of its materials, by name. Each texture has one of its own, which all renderers share.
    std::string material = "Default";
    // One that has no name, and counts before it. Null takes it back.
    void SetSharedMaterial(const Material* other);
    // The one of them that counts; null if the name is unknown, which stands for the default one.
    const Material* Template() const;

    MeshRenderer& Renderer() override { return *this; }

    void Rebuild();
    // A template or clip has changed members.
    void AfterLoad() {
        if (IsActive()) Rebuild();
    }

    RECORD(GeneratedMeshRenderer);

protected:
    void OnEnable() override;
    void OnDisable() override;
    // Sprites may be found now that were not there before, or the other way round.
    virtual void OnAtlasesChanged() { Rebuild(); }

    // Fills the mesh, which is empty, and names the texture of each of its parts.
    virtual void Build(Graphics::Mesh& empty, std::vector<TextureHandle>& textures) = 0;

    // Sets a member that the mesh depends on.
    template <class T>
    void Change(T& member, const T& value) {
        if (member == value) return;
        member = value;
        AfterLoad();
    }
    // The same for a colour, of which nobody sees the smallest changes.
    void Change(Color& member, Color value);

private:
    SharedGraphics& m_graphics;
    Engine::Handle<const Material> m_ownTemplate;
    Engine::Subscription m_atlasesChanged;
};

}
