#pragma once

namespace Engine {

class Application;

// Makes the engine's own components known to the templates of an application.
void AddEngineTypes(Application& application);

}
