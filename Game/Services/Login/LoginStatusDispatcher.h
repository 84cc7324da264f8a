#pragma once

#include "Engine/Events/Signal.h"
#include "Modules/Login/LoginResults.h"

namespace Game::Services::Login {

// Tells the services of the game what becomes of the player's account.
class LoginStatusDispatcher : public Velmora::Login::ILoginStatusListener {
public:
    // After every attempt to sign in or to merge accounts, also one that has failed.
    Engine::Signal<const Velmora::Login::AuthorizeResult&> LoggedIn;
    // The player went on elsewhere.
    Engine::Signal<> SessionTerminated;

    void OnLoggedIn(const Velmora::Login::AuthorizeResult& result) override { LoggedIn.Fire(result); }
    void OnMerge(const Velmora::Login::AuthorizeResult& result) override { LoggedIn.Fire(result); }
    void OnSessionTerminated() override { SessionTerminated.Fire(); }
};

}
