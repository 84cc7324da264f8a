#pragma once

#include "Modules/Windows/Control.h"
#include "Modules/Windows/WindowId.h"

namespace Velmora::Windows {

// The base of what a presenter may know of its view: signals of what the player does, and functions that say what to show.
class IContract {
public:
    virtual ~IContract() = default;
};

// What is seen of a window: a component on the outermost object of its template. It shows what its presenter says, and
// tells it what the player does. The functions are called in this order, those of the presenter in between; see Presenter.
class WindowView : public BaseView {
public:
    WindowType windowType = WindowType::Popup;
    // The back key does not close it.
    bool ignoreBackButton = false;
    // Its controls do not answer while it comes and goes.
    bool autoBlockUiWhileAnimate = false;
    RECORD(WindowView);

    // The controls are found, and nobody has seen anything yet.
    virtual void PreInitialize() {}
    // The same, after the presenter has filled the view.
    virtual void Initialize() {}
    virtual Engine::Task<> ShowAsync();
    virtual void AfterShow() {}

    // Hidden by another window, and back again.
    virtual void Deactivate() { Owner().SetActive(false); }
    virtual void Activate() { Owner().SetActive(true); }

    // It is about to close: from here on nothing is bound any more.
    virtual void Release() {}
    virtual Engine::Task<> CloseAsync();
    // The last call.
    virtual void Dispose() {}

protected:
    void ChangeInteractable(bool isInteractable);

private:
    friend class WindowsService;
};

// Waits until its clip "show" has ended before it answers, and leaves with its clip "hide".
class AnimatedWindowView : public WindowView {
public:
    Engine::Task<> ShowAsync() override;
    Engine::Task<> CloseAsync() override;
};

// Is there at once, whatever its animator shows meanwhile, and leaves with the first clip that has "hide" in its name. Most
// popups are of this kind.
class GameAnimatedWindowView : public WindowView {
public:
    Engine::Task<> CloseAsync() override;
};

}
