#pragma once

namespace Engine {
class Application;
}

namespace Game::Board {

void AddBoardTypes(Engine::Application& application);

}
