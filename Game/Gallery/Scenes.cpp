#include "Game/Gallery/BoardScenes.h"
#include "Game/Gallery/EffectScenes.h"
#include "Game/Gallery/Gallery.h"
#include "Game/Gallery/MovementScenes.h"

namespace Game::Gallery {

std::vector<Scene> CodedScenes() {
    std::vector<Scene> scenes{CardsScene("classic"), CardsScene("new"), EaseScene(), PopupScene()};
    for (auto& scene : EffectScenes()) scenes.push_back(std::move(scene));
    return scenes;
}

}
