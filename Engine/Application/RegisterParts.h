#pragma once

namespace Engine {

class Application;
class Container;

// Registers an application and those of its parts that services use, each under its own type. Also registers the
// ServiceShutdown, which ends the tasks of all services before the first service is destroyed.
void RegisterParts(Application& application, Container& container);

}
