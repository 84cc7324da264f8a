#pragma once

#include <string>
#include <string_view>

#include "Engine/Records/Record.h"

namespace Velmora::Windows {

struct WindowId {
    std::string_view id;

    constexpr explicit WindowId(std::string_view name) : id(name) {}
    constexpr operator std::string_view() const { return id; }
    std::string ToString() const { return std::string(id); }
    bool operator==(const WindowId&) const = default;
};

// The id that a window is registered under: its name, or the name of one of its variants, such as
// "SettingsWindow_NewUi".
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

// The layer of a window. Each layer is in front of the ones before it in this list. A new full screen hides all earlier
// screens and popups. A new popup hides the earlier popups, but only if no full screen is open. Overlays and modal
// windows hide nothing.
enum class WindowType : int32_t { Fullscreen, Popup, Overlay, Modal };
ENUM_NAMES(WindowType, Fullscreen, Popup, Overlay, Modal)

}
