#pragma once

namespace Engine {
class Application;
}

namespace Game::Services::Ui {

void AddUiTypes(Engine::Application& application);

}
