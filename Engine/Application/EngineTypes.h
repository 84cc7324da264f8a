#pragma once

namespace Engine {

class Application;

// Registers the engine's own components, so that templates can use them.
void AddEngineTypes(Application& application);

}
