#include "Game/Gallery/BoardScenes.h"
#include "Game/Gallery/Gallery.h"
#include "Game/Gallery/MovementScenes.h"

namespace Game::Gallery {

std::vector<Scene> CodedScenes() {
    return {CardsScene("classic"), CardsScene("new"), EaseScene(), PopupScene()};
}

}
