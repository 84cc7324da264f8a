#pragma once

namespace Engine {
class Application;
}

namespace Game::Board {

// Makes the components of the board known to the templates of an application.
void AddBoardTypes(Engine::Application& application);

}
