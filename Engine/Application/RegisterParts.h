#pragma once

namespace Engine {

class Application;
class Container;

// Registers every part of an application in a container, under its own type.
void RegisterParts(Application& application, Container& container);

}
