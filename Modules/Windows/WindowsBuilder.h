#pragma once

#include "Engine/Objects/ComponentTypes.h"
#include "Modules/Windows/Presenter.h"
#include "Modules/Windows/WindowsRegistration.h"

namespace Velmora::Windows {

// Whether a window also exists in the new look, under its id with "_NewUi" at the end.
enum class Looks : uint8_t { Classic, Both };

inline constexpr std::string_view NewUiVariant = "NewUi";

// Registers windows:
//
//     WindowsBuilder windows(container);
//     windows.RegisterPresenter<AskPresenter, AskView>()
//         .As(GameWindowsNames::Ask)
//         .WithReference("Settings/Ask", Looks::Both);
class WindowsBuilder {
public:
    class Registration;

    class RegisteredPresenter {
    public:
        Registration As(WindowRegistrationId id) const;

    private:
        friend class WindowsBuilder;
        friend class Registration;
        RegisteredPresenter(WindowsBuilder& windows, WindowsRegistration parts) : m_windows(&windows), m_parts(parts) {}
        WindowsBuilder* m_windows;
        WindowsRegistration m_parts;
    };

    class Registration {
    public:
        // With Looks::Both, the new look uses the template with ".NewUi" at the end of its address, if that exists.
        // Every template gets the parameter `look`, which is "classic" or "new".
        RegisteredPresenter WithReference(const std::string& address, Looks looks = Looks::Classic) const;
        // The template is passed when the window is opened; see WindowsService::BeginDynamicScope.
        RegisteredPresenter WithDynamicReferences() const;

    private:
        friend class RegisteredPresenter;
        Registration(RegisteredPresenter presenter, WindowRegistrationId id)
            : m_presenter(std::move(presenter)), m_id(std::move(id)) {}
        RegisteredPresenter m_presenter;
        WindowRegistrationId m_id;
    };

    explicit WindowsBuilder(Engine::Container& container);

    template <class TPresenter, class TView>
    RegisteredPresenter RegisterPresenter() {
        m_types.Add<TView>(std::string(Engine::KeyOf<TView>()->name));
        WindowsRegistration parts;
        parts.presenterType = Engine::KeyOf<TPresenter>();
        parts.makePresenter = [](Engine::Container& services) -> std::shared_ptr<BasePresenter> {
            return std::make_shared<TPresenter>(services);
        };
        parts.findOrAddView = [](Engine::Object& object) -> WindowView& {
            auto* view = object.Get<TView>();
            return view ? *view : object.Add<TView>();
        };
        return {*this, std::move(parts)};
    }

    // Defined in PresenterControllerBase.h.
    template <class TController, class TView>
    Registration RegisterControllerPresenter();

private:
    Engine::Container& m_container;
    Engine::ComponentTypes& m_types;
    WindowsRegistrationStorage& m_storage;
};

}
