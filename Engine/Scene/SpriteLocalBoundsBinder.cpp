#include "Engine/Scene/SpriteLocalBoundsBinder.h"

namespace Engine {

RECORD_MEMBERS(SpriteLocalBoundsBinder, "SpriteLocalBoundsBinder")

}
