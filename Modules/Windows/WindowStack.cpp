#include "Modules/Windows/WindowStack.h"

namespace Velmora::Windows {

using enum WindowType;

std::vector<size_t> HiddenBy(WindowType opened, std::span<const WindowType> open) {
    std::vector<size_t> hidden;
    if (opened != Fullscreen && opened != Popup) return hidden;
    for (size_t i = 0; i < open.size(); ++i) {
        // Popups that were opened after a full screen stay visible behind a new popup.
        if (opened == Popup && open[i] == Fullscreen) break;
        if (open[i] == Popup || open[i] == Fullscreen) hidden.push_back(i);
    }
    return hidden;
}

std::vector<size_t> ShownAfter(WindowType closed, std::span<const WindowType> left) {
    std::vector<size_t> shown;
    if (closed != Fullscreen && closed != Popup) return shown;
    for (size_t i = left.size(); i-- > 0;) {
        if (left[i] != Popup && left[i] != Fullscreen) continue;
        if (closed == Popup) {
            if (left[i] == Popup) shown.push_back(i);
            break;
        }
        // Show the newest popup, and the screen below it.
        if (left[i] == Popup && !shown.empty()) continue;
        shown.push_back(i);
        if (left[i] == Fullscreen) break;
    }
    return shown;
}

}
