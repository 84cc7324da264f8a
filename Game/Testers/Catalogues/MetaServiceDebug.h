#pragma once

#include "Game/OldTown/MetaGates.h"

namespace Game::Testers {

// Lets testers build the old town without its windows, and say what it looks like. Nothing happens and nothing is said while
// the old town is switched off.
class MetaServiceDebug : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Buys what can be bought in the active scene until one object is left.
    Engine::Task<> PurchaseObjectsMinusOne();
    std::string StoreStateToString() const;
    std::string ActiveSceneToString() const;

private:
    bool IsEnabled() const;
};

}
