#pragma once

#include <cstdint>

#include "Engine/Math/Color.h"
#include "Engine/Objects/Component.h"
#include "Modules/Isometric/Floor/FloorProjection.h"

namespace Velmora::Isometric::inline Floor {

// Sets the angle of the isometric floor for its object and all descendants.
class IsoWorld : public Engine::Component {
public:
    // Angle between the floor's axes and the horizontal, in degrees from 1 to 89.
    float isoAxisAngle = FloorProjection::DefaultAngle;

    // A grid on the floor that begins at this object. Only the gallery, a development tool, draws it.
    bool drawGrid = false;
    float gridStep = 1;
    int32_t gridCellsU = 10;
    int32_t gridCellsV = 10;
    Engine::Color gridColor{0.2f, 0.9f, 1, 0.35f};

    FloorProjection Projection() const { return FloorProjection(isoAxisAngle); }
    Engine::Vector2 FloorToWorld(Engine::Vector2 floor) const { return Projection().ToWorld(floor); }
    Engine::Vector2 WorldToFloor(Engine::Vector2 world) const { return Projection().ToFloor(world); }

    // The angle of the nearest IsoWorld, on the component's object or an ancestor. Without one, the default angle.
    static float ResolveAngle(const Engine::Component* component);

    // Applies a change of the angle to the object and all descendants.
    void NotifyChanged();
    void AfterLoad();

    RECORD(IsoWorld);
};

}
