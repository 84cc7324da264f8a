#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Events/EventBinder.h"
#include "Engine/Objects/Templates.h"
#include "Engine/Tasks/Task.h"

namespace Velmora::Windows {

class BaseView;

enum class Blocked : uint8_t { Never, DuringShow };

struct ViewStyle;

namespace Detail {

class FoundControl {
public:
    FoundControl(BaseView& view, std::string_view name);
    FoundControl(const FoundControl&) = delete;

protected:
    ~FoundControl() = default;

private:
    friend class Windows::BaseView;
    virtual bool Find(Engine::Object& object, const ViewStyle& style) = 0;
    virtual void Bind() = 0;
    virtual std::string_view TypeName() const = 0;

    std::string m_name;
};

}

struct ViewStyle {
    Engine::Templates* templates = nullptr;
    std::string look;  // "classic" or "new"
};

// A component with controls: a window, or a part of a window, such as a row of a table.
class BaseView : public Engine::Component {
public:
    static constexpr bool NeedsPlace = true;
    RECORD(BaseView);

    void FindControls(const ViewStyle& style);

    // Calls `handler` whenever the signal fires. A window does this until it closes, and a part of a window until the
    // part is destroyed.
    template <class... Arguments, class Handler>
    void On(Engine::Signal<Arguments...>& signal, Handler handler) {
        // A destroyed view stays in memory until the end of the frame, but its handlers must not run any more.
        m_bindings.Bind(signal,
                        [life = Life(), handler = std::move(handler)](const std::decay_t<Arguments>&... arguments) mutable {
                            if (*life) handler(arguments...);
                        });
    }

    // Blocks the signal until the window has opened. Only for the window itself: in a part of a window, nothing
    // unblocks the signal.
    template <class... Arguments>
    void BlockDuringShow(Engine::Signal<Arguments...>& signal) {
        signal.Block();
        m_blocked.push_back([&signal] { signal.Unblock(); });
    }

protected:
    // The template must contain TPart if TPart has no default constructor.
    template <class TPart>
    TPart& Add(Engine::Object& parent, std::string_view address, Engine::Templates::Parameters parameters = {}) {
        parameters.emplace("look", m_style.look);
        Engine::Object& object = m_style.templates->Create(address, parent, parameters);
        auto* part = object.Get<TPart>();
        if constexpr (std::is_default_constructible_v<TPart>) {
            if (!part) part = &object.Add<TPart>();
        }
        part->FindControls(m_style);
        return *part;
    }

    // Waits for some seconds. Throws Engine::Cancelled if the view has been destroyed meanwhile.
    Engine::Task<> Seconds(double seconds);

    void Unbind() { m_bindings.Dispose(); }
    void Unblock();

private:
    friend class Detail::FoundControl;

    ViewStyle m_style;
    std::vector<Detail::FoundControl*> m_controls;
    std::vector<std::function<void()>> m_blocked;
    Engine::EventBinder m_bindings;
};

}
