#pragma once

#include <string>

#include "Engine/Tasks/Task.h"

namespace Game::Services::Offers {

// A path of packs, some of them free: each one opens the next.
class IEndlessTreasureService {
public:
    virtual ~IEndlessTreasureService() = default;
    // Begins the offer if its time has come. By itself it shows once; for its button as often as the player likes.
    virtual Engine::Task<bool> CanShowPopupAsync(bool isWidget) = 0;
    // Ends when the popup has gone.
    virtual Engine::Task<> TryShowPopupAsync(std::string placement) = 0;
};

}
