#pragma once

#include <span>
#include <vector>

#include "Modules/Windows/WindowId.h"

// The windows are given in the order of WindowsService::OpenWindows. The results are indices into that list.
namespace Velmora::Windows {

std::vector<size_t> HiddenBy(WindowType opened, std::span<const WindowType> open);

// The windows to activate when another one begins to close, the newest first. A popup that was visible all the time can
// be among them.
std::vector<size_t> ShownAfter(WindowType closed, std::span<const WindowType> left);

}
