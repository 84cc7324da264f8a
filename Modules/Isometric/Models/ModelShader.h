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

// The colours of a region of a model. Each point of the mesh belongs to the region whose `key` is most similar to the
// colour of the point. The alpha of `fresnel` is the strength of the light on the rim.
struct PaletteEntry {
    Color key;
    Color paint;
    Color fresnel;

    bool operator==(const PaletteEntry&) const = default;
};
// Reads "KEY PAINT FRESNEL", for example "#FF0000 #C88A4B #FFFFFF80". The last colour is optional.
bool FromText(std::string_view text, PaletteEntry& value);

struct ModelLook {
    static constexpr size_t MaxPalette = 16;

    FloorProjection floor = FloorProjection();
    float heightScale = 1;
    // Rotations of the model in degrees about the x axis, the vertical axis and the z axis. They are applied after the
    // object's own rotation.
    float modelPitch = 0;
    float groundYaw = 0;
    float modelRoll = 0;
    ModelLight light;
    // If it is empty, the colours of the mesh are used as paint, and the light on the rim is white.
    std::vector<PaletteEntry> palette;
};

void WriteLook(const ModelLook& look, Graphics::PropertyBlock& properties);
ModelLook ReadLook(const Graphics::PropertyBlock& properties);

// The triangles of a model in drawing order, from back to front. Positions are relative to the model.
struct ShadedModel {
    std::vector<Engine::Drawing::MeshVertex> vertices;
    std::vector<uint16_t> indices;
};

// Projects a mesh onto the screen as it stands on an isometric floor: its z axis points up to the right, its x axis up
// to the left, and its y axis straight up. `turn` is the rotation and scale of its object. Only triangles whose corners
// run counter-clockwise on the screen are visible, or clockwise if `turn` mirrors the model. Each part of the mesh is
// drawn as a whole, before or after the others, so parts should be convex.
ShadedModel Shade(const Graphics::Mesh& mesh, const Engine::Matrix3x4& turn, const ModelLook& look);
Engine::Rect BoundsOf(const Graphics::Mesh& mesh, const Engine::Matrix3x4& turn, const ModelLook& look);

}
