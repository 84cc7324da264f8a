#pragma once

namespace Engine {

class Application;
class Container;

// Registers an application and those of its parts that services use, each under its own type.
void RegisterParts(Application& application, Container& container);

}
