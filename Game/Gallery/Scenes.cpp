#include "Game/Gallery/Gallery.h"
#include "Game/Gallery/MovementScenes.h"

namespace Game::Gallery {

std::vector<Scene> CodedScenes() {
    return {EaseScene(), PopupScene()};
}

}
