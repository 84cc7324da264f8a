/*
 * Scales each child evenly by the larger ratio of room to size but at least 1, so children never
 * shrink.
 */
#include "Engine/Interface/Cover.h"

#include <algorithm>

namespace Engine {

RECORD_MEMBERS(Cover, "Cover")

void Cover::OnResized() {
    const Vector2 room = Owner().Get<Area>()->LocalRect().Size();
    for (const auto& ground : Owner().Children()) {
        const Vector2 own = ground->Get<Area>()->size;
        const float scale = std::max({1.0f, room.x / own.x, room.y / own.y});
        ground->SetScale({scale, scale, 1});
    }
}

}
