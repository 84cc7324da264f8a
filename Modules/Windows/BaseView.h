#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Events/EventBinder.h"
#include "Engine/Objects/Templates.h"
#include "Engine/Tasks/Task.h"

namespace Velmora::Windows {

class BaseView;

// Whether presses count while the window is still arriving.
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

// Where views come from: the templates, and the look that their parts shall have.
struct ViewStyle {
    Engine::Templates* templates = nullptr;
    std::string look;
};

// Something that is seen in a window and has controls of its own: the window itself, or one of several like parts in it,
// such as the stars of a rating.
class BaseView : public Engine::Component {
public:
    static constexpr bool NeedsPlace = true;
    RECORD(BaseView);

    // Finds the controls. Throws std::logic_error with the names of those that the template lacks.
    void FindControls(const ViewStyle& style);

    // Calls `handler` whenever the signal fires, for as long as this is open.
    template <class... Arguments, class Handler>
    void On(Engine::Signal<Arguments...>& signal, Handler handler) {
        // What was destroyed within this frame hears nothing any more.
        m_bindings.Bind(signal,
                        [life = Life(), handler = std::move(handler)](const std::decay_t<Arguments>&... arguments) mutable {
                            if (*life) handler(arguments...);
                        });
    }

    // The signal does not fire before the window has arrived.
    template <class... Arguments>
    void BlockDuringShow(Engine::Signal<Arguments...>& signal) {
        signal.Block();
        m_blocked.push_back([&signal] { signal.Unblock(); });
    }

protected:
    // A part from a template of its own, below `parent`. The template need not name the view, unless that is made of something.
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

    // To be awaited. The wait is cancelled when this is gone.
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
