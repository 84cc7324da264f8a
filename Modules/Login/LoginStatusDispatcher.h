#pragma once

#include "Engine/Events/Signal.h"
#include "Modules/Login/LoginResults.h"

namespace Velmora::Login {

// Tells the services of a game about sign-ins and ended sessions.
class LoginStatusDispatcher : public ILoginStatusListener {
public:
    // Fires after every attempt to sign in or to merge accounts, even if it has failed.
    Engine::Signal<const AuthorizeResult&> LoggedIn;
    // Fires when the session has ended because the player signed in on another device.
    Engine::Signal<> SessionTerminated;

    void OnLoggedIn(const AuthorizeResult& result) override { LoggedIn.Fire(result); }
    void OnMerge(const AuthorizeResult& result) override { LoggedIn.Fire(result); }
    void OnSessionTerminated() override { SessionTerminated.Fire(); }
};

}
