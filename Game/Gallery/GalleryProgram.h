#pragma once

namespace Engine {
class Arguments;
}

namespace Game::Gallery {

int RunGallery(const Engine::Arguments& arguments);

}
