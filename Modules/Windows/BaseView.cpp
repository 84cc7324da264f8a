#include "Modules/Windows/BaseView.h"

#include <stdexcept>

#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"

namespace Velmora::Windows {

RECORD_MEMBERS(BaseView, "view")

Detail::FoundControl::FoundControl(BaseView& view, std::string_view name) : m_name(name) { view.m_controls.push_back(this); }

void BaseView::FindControls(const ViewStyle& style) {
    m_style = style;
    std::string missing;
    for (auto* control : m_controls) {
        auto* object = control->m_name.empty() ? &Owner() : Owner().Find("**/" + control->m_name);
        if (object && control->Find(*object, style)) continue;
        missing += (missing.empty() ? "" : ", ") + std::string(control->TypeName()) + " '" + control->m_name + "'";
    }
    if (!missing.empty()) throw std::logic_error("the template '" + Owner().Name() + "' lacks: " + missing);
    for (auto* control : m_controls) control->Bind();
}

void BaseView::Unblock() {
    for (const auto& unblock : std::exchange(m_blocked, {})) unblock();
}

Engine::Task<> BaseView::Seconds(double seconds) {
    const auto life = Life();
    co_await World().Frame().Seconds(seconds);
    if (!*life) throw Engine::Cancelled{};
}

}
