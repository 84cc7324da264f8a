#pragma once

namespace Engine {

class Application;
class Container;

// Registers an application and its parts, each under its own type, so that services can use them. Also registers the
// ServiceShutdown, which ends the tasks of all services before any service is destroyed.
void RegisterParts(Application& application, Container& container);

}
