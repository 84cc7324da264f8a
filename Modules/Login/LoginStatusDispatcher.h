#pragma once

#include "Engine/Events/Signal.h"
#include "Modules/Login/LoginResults.h"

namespace Velmora::Login {

class LoginStatusDispatcher : public ILoginStatusListener {
public:
    // Fires when a sign-in or a merge of accounts has ended, even if it has failed.
    Engine::Signal<const AuthorizeResult&> LoggedIn;
    Engine::Signal<> SessionTerminated;

    void OnLoggedIn(const AuthorizeResult& result) override { LoggedIn.Fire(result); }
    void OnMerge(const AuthorizeResult& result) override { LoggedIn.Fire(result); }
    void OnSessionTerminated() override { SessionTerminated.Fire(); }
};

}
