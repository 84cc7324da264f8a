#include "Game/Gallery/Gallery.h"

namespace Game::Gallery {

std::vector<Scene> CodedScenes() {
    return {};
}

}
