#pragma once

#include "Game/OldTown/MetaGates.h"

namespace Game::Testers {

// Does nothing and returns empty texts while the old town is switched off.
class MetaServiceDebug : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Buys objects in the active scene until one is left or a purchase fails.
    Engine::Task<> PurchaseObjectsMinusOne();
    std::string StoreStateToString() const;
    std::string ActiveSceneToString() const;

private:
    bool IsEnabled() const;
};

}
