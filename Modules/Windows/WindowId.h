#pragma once

#include <string>
#include <string_view>

#include "Engine/Records/Record.h"

namespace Velmora::Windows {

// The name by which the rest of the game knows a window.
struct WindowId {
    std::string_view id;

    constexpr explicit WindowId(std::string_view name) : id(name) {}
    constexpr operator std::string_view() const { return id; }
    std::string ToString() const { return std::string(id); }
    bool operator==(const WindowId&) const = default;
};

// What a window is registered under: its name, or that of one of its variants, as in "SettingsWindow_NewUi".
class WindowRegistrationId {
public:
    WindowRegistrationId(WindowId window) : m_id(window.id) {}
    explicit WindowRegistrationId(std::string_view id) : m_id(id) {}
    WindowRegistrationId(std::string_view window, std::string_view variant)
        : m_id(std::string(window) + "_" + std::string(variant)) {}

    const std::string& Id() const { return m_id; }
    bool operator==(const WindowRegistrationId&) const = default;

private:
    std::string m_id;
};

// The layer on which a window lives; each lies before the one named first. A full screen hides all screens and popups
// below it, a popup the popups before it on the same screen. The other two disturb nobody.
enum class WindowType : int32_t { Fullscreen, Popup, Overlay, Modal };
ENUM_NAMES(WindowType, Fullscreen, Popup, Overlay, Modal)

}
