#pragma once

#include <span>
#include <vector>

#include "Modules/Windows/WindowId.h"

namespace Velmora::Windows {

// Which of the other open windows a new window hides. `others` has their types, the oldest first. Returns indices into
// `others`.
std::vector<size_t> HiddenBy(WindowType opened, std::span<const WindowType> others);

// Which of the other open windows become active when a window closes, the newest first. Returns indices into `others`.
std::vector<size_t> ShownAfter(WindowType closed, std::span<const WindowType> others);

}
