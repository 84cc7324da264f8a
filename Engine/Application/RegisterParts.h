#pragma once

namespace Engine {

class Application;
class Container;

// Makes every part of an application known to a container under its own type.
void RegisterParts(Application& application, Container& container);

}
