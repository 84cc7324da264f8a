#pragma once

#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Object.h"

// Properties of objects that tweens can animate: `tweens.To(PositionOf(card), {0, 2, 0}, 0.3f)`.
namespace Engine {

// All of these are relative to the parent, except the world position.
Property<Vector3> PositionOf(Object& object);
Property<Vector2> WorldPositionOf(Object& object);
Property<Vector3> RotationOf(Object& object);  // degrees
Property<Vector3> ScaleOf(Object& object);

// The member is set directly, so the component must read it whenever it draws.
template <typename Component, typename Owner, typename T>
Property<T> MemberOf(Component& component, T Owner::* member) {
    Owner& owner = component;
    return Property<T>(
        component, [&owner, member] { return owner.*member; }, [&owner, member](const T& value) { owner.*member = value; });
}

}
