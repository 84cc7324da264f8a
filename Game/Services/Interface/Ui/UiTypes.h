#pragma once

namespace Engine {
class Application;
}

namespace Game::Services::Ui {

// Makes the parts of the interface that screens share known to the templates of an application.
void AddUiTypes(Engine::Application& application);

}
