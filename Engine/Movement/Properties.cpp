/*
 * Pairs a getter with a setter for each property. The lambdas capture a reference parameter, so
 * they refer to the caller's object and stay usable after the function returns, as long as that
 * object exists.
 */
#include "Engine/Movement/Properties.h"

namespace Engine {

Property<Vector3> PositionOf(Object& object) {
    return Property(object, [&] { return object.Position(); }, [&](Vector3 to) { object.SetPosition(to); });
}

Property<Vector2> WorldPositionOf(Object& object) {
    return Property(object, [&] { return object.WorldPosition(); }, [&](Vector2 to) { object.SetWorldPosition(to); });
}

Property<Vector3> RotationOf(Object& object) {
    return Property(object, [&] { return object.Rotation(); }, [&](Vector3 to) { object.SetRotation(to); });
}

Property<Vector3> ScaleOf(Object& object) {
    return Property(object, [&] { return object.Scale(); }, [&](Vector3 to) { object.SetScale(to); });
}

}
