#pragma once

#include <cstdint>

#include "Engine/Math/Color.h"
#include "Engine/Objects/Component.h"
#include "Modules/Isometric/Floor/FloorProjection.h"

namespace Velmora::Isometric::inline Floor {

// Says how the floor of everything below it is seen.
class IsoWorld : public Engine::Component {
public:
    // Between the axes of the floor and the horizon, in degrees from 1 to 89.
    float isoAxisAngle = FloorProjection::DefaultAngle;

    // The floor as a grid that begins at this object, for those who build a scene. Players never see it.
    bool drawGrid = false;
    float gridStep = 1;
    int32_t gridCellsU = 10;
    int32_t gridCellsV = 10;
    Engine::Color gridColor{0.2f, 0.9f, 1, 0.35f};

    FloorProjection Projection() const { return FloorProjection(isoAxisAngle); }
    Engine::Vector2 FloorToWorld(Engine::Vector2 floor) const { return Projection().ToWorld(floor); }
    Engine::Vector2 WorldToFloor(Engine::Vector2 world) const { return Projection().ToFloor(world); }

    // The angle that holds where a component stands: that of the nearest world around it, or the usual one.
    static float ResolveAngle(const Engine::Component* component);

    // Has all below it follow a change.
    void NotifyChanged();
    void AfterLoad();

    RECORD(IsoWorld);
};

}
