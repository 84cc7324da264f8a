#pragma once

#include <span>
#include <vector>

#include "Engine/Drawing/Painter.h"
#include "Engine/Math/Matrix3x4.h"
#include "Modules/Graphics/Material.h"
#include "Modules/Graphics/Mesh.h"
#include "Modules/Isometric/Floor/FloorProjection.h"
#include "Modules/Isometric/Models/ModelLight.h"

namespace Velmora::Isometric::inline Models {

// A region of a model, known by the colour that its points have in the mesh, and how it is painted. The alpha of its rim's
// colour says how much of the light's rim it gets.
struct PaletteEntry {
    Color key;
    Color paint;
    Color fresnel;

    bool operator==(const PaletteEntry&) const = default;
};
// "KEY PAINT RIM", three colours as "#FF0000 #C88A4B #FFFFFF80". The last may be missing.
bool FromText(std::string_view text, PaletteEntry& value);

// All that decides how a model is seen, but for its mesh and its place.
struct ModelLook {
    static constexpr size_t MaxPalette = 16;

    FloorProjection floor = FloorProjection();
    // How far up one unit of the model's height leads on the screen.
    float heightScale = 1;
    // Turns of the whole model in degrees, after its own: about x, about the vertical, and about z.
    float modelPitch = 0;
    float groundYaw = 0;
    float modelRoll = 0;
    ModelLight light;
    // Without one, the colours of the mesh are its paint, and the rim is white.
    std::vector<PaletteEntry> palette;
};

// The properties in which a renderer keeps such a look, and back.
void WriteLook(const ModelLook& look, Graphics::PropertyBlock& properties);
ModelLook ReadLook(const Graphics::PropertyBlock& properties);

// A model as it is drawn: triangles from the back to the front, around the place where it stands.
struct ShadedModel {
    std::vector<Engine::Drawing::MeshVertex> vertices;
    std::vector<uint16_t> indices;
};

// Shows a mesh as it stands on an isometric floor: its z leads up to the right, its x up to the left, its y straight up.
// `turn` is how its object is turned and scaled. Triangles are seen from the side from which they run counter-clockwise. Each
// part of the mesh is drawn as a whole before or after another one, and is best a solid without dents.
ShadedModel Shade(const Graphics::Mesh& mesh, const Engine::Matrix3x4& turn, const ModelLook& look);
// What it covers then.
Engine::Rect BoundsOf(const Graphics::Mesh& mesh, const Engine::Matrix3x4& turn, const ModelLook& look);

}
