#pragma once

#include "Engine/Events/Signal.h"
#include "Modules/Login/LoginResults.h"

namespace Velmora::Login {

// Tells the services of a game what becomes of the player's account.
class LoginStatusDispatcher : public ILoginStatusListener {
public:
    // After every attempt to sign in or to merge accounts, also one that has failed.
    Engine::Signal<const AuthorizeResult&> LoggedIn;
    // The player went on elsewhere.
    Engine::Signal<> SessionTerminated;

    void OnLoggedIn(const AuthorizeResult& result) override { LoggedIn.Fire(result); }
    void OnMerge(const AuthorizeResult& result) override { LoggedIn.Fire(result); }
    void OnSessionTerminated() override { SessionTerminated.Fire(); }
};

}
