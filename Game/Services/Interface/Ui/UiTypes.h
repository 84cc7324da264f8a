#pragma once

namespace Engine {
class Application;
}

namespace Game::Services::Ui {

// Registers the shared interface components, so that templates can use them.
void AddUiTypes(Engine::Application& application);

}
