#include "Modules/Isometric/Floor/IsoNineSliceRenderer.h"

#include "Modules/Isometric/Floor/IsoWorld.h"

namespace Velmora::Isometric::inline Floor {

RECORD_MEMBERS_OF(IsoNineSliceRenderer, GeneratedMeshRenderer, "IsoNineSliceRenderer", profile, sizeU, sizeV, variantSeed)

void IsoNineSliceRenderer::SetProfile(IsoNineSliceProfile* value) {
    profile = value;
    AfterLoad();
}

void IsoNineSliceRenderer::OnParentChanged() {
    GeneratedMeshRenderer::OnParentChanged();
    AfterLoad();
}

void IsoNineSliceRenderer::Build(Graphics::Mesh& empty, std::vector<Graphics::TextureHandle>& textures) {
    if (!profile) return;
    AddNineSlice(empty, textures, profile->Find(Scene().Sprites()), {sizeU, sizeV}, variantSeed,
                 FloorProjection(IsoWorld::ResolveAngle(this)));
}

}
