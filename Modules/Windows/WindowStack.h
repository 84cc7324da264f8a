#pragma once

#include <span>
#include <vector>

#include "Modules/Windows/WindowId.h"

// How open windows hide each other. They stand in the order in which they opened; what is given back are places there.
namespace Velmora::Windows {

// Those that a new window hides.
std::vector<size_t> HiddenBy(WindowType opened, std::span<const WindowType> open);

// Those that come back when one has closed, the newest first.
std::vector<size_t> ShownAfter(WindowType closed, std::span<const WindowType> left);

}
