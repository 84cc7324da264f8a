#include "Modules/Windows/WindowStack.h"

namespace Velmora::Windows {

using enum WindowType;

std::vector<size_t> HiddenBy(WindowType opened, std::span<const WindowType> others) {
    std::vector<size_t> hidden;
    if (opened != Fullscreen && opened != Popup) return hidden;
    for (size_t i = 0; i < others.size(); ++i) {
        // Popups that were opened after a full screen stay visible behind a new popup.
        if (opened == Popup && others[i] == Fullscreen) break;
        if (others[i] == Popup || others[i] == Fullscreen) hidden.push_back(i);
    }
    return hidden;
}

std::vector<size_t> ShownAfter(WindowType closed, std::span<const WindowType> others) {
    std::vector<size_t> shown;
    if (closed != Fullscreen && closed != Popup) return shown;
    for (size_t i = others.size(); i-- > 0;) {
        if (others[i] != Popup && others[i] != Fullscreen) continue;
        if (closed == Popup) {
            if (others[i] == Popup) shown.push_back(i);
            break;
        }
        // Show the newest popup, and the screen below it.
        if (others[i] == Popup && !shown.empty()) continue;
        shown.push_back(i);
        if (others[i] == Fullscreen) break;
    }
    return shown;
}

}
