#pragma once

#include "Modules/Windows/Control.h"
#include "Modules/Windows/WindowId.h"

namespace Velmora::Windows {

// The base of the interfaces through which presenters use their views: signals for the player's actions, and functions
// that set what is shown.
class IContract {
public:
    virtual ~IContract() = default;
};

// The visible part of a window: a component on the root object of its template. Presenter.h lists the order in which
// the functions are called.
class WindowView : public BaseView {
public:
    WindowType windowType = WindowType::Popup;
    bool ignoreBackButton = false;
    // If true, AnimatedWindowView disables the controls while the window opens and closes. GameAnimatedWindowView only
    // disables them while it closes.
    bool autoBlockUiWhileAnimate = false;
    RECORD(WindowView);

    // Called when the controls have been found.
    virtual void PreInitialize() {}
    // Called after the presenter has filled the view.
    virtual void Initialize() {}
    virtual Engine::Task<> ShowAsync();
    virtual void AfterShow() {}

    // Called together with the functions of the same name in BasePresenter.
    virtual void Deactivate() { Owner().SetActive(false); }
    virtual void Activate() { Owner().SetActive(true); }

    // Called when the window begins to close. After this, the view's controls no longer fire its signals.
    virtual void Release() {}
    virtual Engine::Task<> CloseAsync();
    virtual void Dispose() {}

protected:
    void ChangeInteractable(bool isInteractable);

private:
    friend class WindowsService;
};

// Opens with its clip "show" and closes with its clip "hide". It counts as open when "show" has ended.
class AnimatedWindowView : public WindowView {
public:
    Engine::Task<> ShowAsync() override;
    Engine::Task<> CloseAsync() override;
};

// Counts as open at once, even while its animator is still playing. Closes with the first clip that has "hide" in its
// name. Most popups are of this kind.
class GameAnimatedWindowView : public WindowView {
public:
    Engine::Task<> CloseAsync() override;
};

}
